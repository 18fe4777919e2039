/** Gives the text of a named part, or nothing. */
export type FindPart = (name: string) => string | undefined;

const INCLUDE = /<!--\s*include\s+([\w/*-]+)((?:\s+[\w-]+=(?:"[^"]*"|[^\s">]+))*)\s*-->/g;

function readValues(text: string): Map<string, string> {
  const pairs = text.matchAll(/([\w-]+)=(?:"([^"]*)"|(\S+))/g);
  return new Map([...pairs].map(([, name, quoted, plain]) => [name, quoted ?? plain]));
}

function fill(text: string, values: Map<string, string>, where: string): string {
  return text.replace(/\{\{([\w-]+)\}\}/g, (_, name: string) => {
    const value = values.get(name);
    if (value === undefined) throw new Error(`${where} needs a value for "${name}"`);
    return value;
  });
}

/** Replaces every `<!-- include NAME a=1 -->` by its part, with `{{a}}` filled in, down to the innermost one. */
export function expandIncludes(text: string, find: FindPart, where: string, trail: string[] = []): string {
  return text.replace(INCLUDE, (_, name: string, values: string) => {
    const part = find(name);
    if (part === undefined) throw new Error(`${where} includes "${name}", which does not exist`);
    if (trail.includes(name)) throw new Error(`${where} includes "${name}" inside itself`);
    // the end of its file would be a space in a line that includes it
    return expandIncludes(fill(part.trimEnd(), readValues(values), name), find, name, [...trail, name]);
  });
}

/** The names that a text includes itself. */
export function includedNames(text: string): string[] {
  return [...text.matchAll(INCLUDE)].map(([, name]) => name);
}
