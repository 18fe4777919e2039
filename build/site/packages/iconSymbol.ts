import { packageFile } from './packageFile.ts';

export interface IconSource {
  /** Set and name, such as "solid/bars". */
  svg: string;
  /** Width of the view box, when it is to be wider than the icon. */
  width?: number;
  /** How many outlines to keep. */
  parts?: number;
  /** A shape cut into the icon. */
  add?: string;
}

export interface Icon {
  width: number;
  path: string;
}

/** Size and outline of an icon; all icons are 512 high. */
export function readIcon(name: string): Icon {
  const svg = packageFile(`@fortawesome/fontawesome-free/svgs/${name}.svg`);
  const [, width, path] = /viewBox="0 0 (\d+) 512".*?<path d="([^"]+)"/.exec(svg) ?? [];
  if (!path) throw new Error(`Icon ${name} has no single outline`);
  return { width: Number(width), path };
}

/** The icon as a symbol in the colour of its text. */
export function iconSymbol(id: string, source: IconSource): string {
  const icon = readIcon(source.svg);
  const width = source.width ?? icon.width;
  const shift = (width - icon.width) / 2;
  const outlines = source.parts
    ? icon.path
        .split(/(?<=z)(?=m)/i)
        .slice(0, source.parts)
        .join('')
    : icon.path;
  const rule = source.add ? ' fill-rule="evenodd"' : '';
  const move = shift ? ` transform="translate(${shift} 0)"` : '';
  const path = `<path fill="currentColor"${rule} d="${outlines}${source.add ?? ''}"${move}/>`;
  return `<symbol id="${id}" viewBox="0 0 ${width} 512">${path}</symbol>`;
}
