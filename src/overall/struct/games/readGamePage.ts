/** The parts of a game's page; its scripts never run. */
export interface TGamePage {
  /** The layouts of its tables. */
  readonly m_sketch: Element;
  readonly m_templates: Element | null;
  /** Paths of its drawings, in the order in which they are loaded. */
  readonly m_libs: readonly string[];
  /** Sound id → path. */
  readonly m_sounds: ReadonlyMap<string, string>;
}

/** Reads a game's page; null when it holds no game. */
export function readGamePage(text: string | null): TGamePage | null {
  const page = new DOMParser().parseFromString(text ?? '', 'text/html');
  const sketch = takePart(page, 'vm_game_container');
  if (!sketch) return null;
  const sounds = new Map<string, string>();
  for (const item of listItems(page, 'vm_svg_sound_list')) {
    const id = item.getAttribute('data-sid');
    const path = textOf(item);
    if (id && path && !sounds.has(id)) sounds.set(id, path);
  }
  return {
    m_sketch: sketch,
    m_templates: takePart(page, 'vm_game_html_temlates'),
    m_libs: listItems(page, 'vm_svg_libs_list').map(textOf).filter(Boolean),
    m_sounds: sounds,
  };
}

/** The part may stand in the page beside those of other games, so it keeps no id. */
function takePart(page: Document, id: string): Element | null {
  const part = page.getElementById(id);
  part?.removeAttribute('id');
  return part && document.importNode(part, true);
}

function listItems(page: Document, id: string): Element[] {
  return [...(page.getElementById(id)?.children ?? [])];
}

function textOf(item: Element): string {
  return item.textContent?.trim() ?? '';
}
