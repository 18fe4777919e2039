const SEPARATORS = '.\\/-';

/** The form in which the server writes a service path: "a.b-c" is "/a/b/c/". None for an empty path. */
export function pathValidate(path: string | null): string | null {
  if (!path) return null;
  let result = '/';
  let segment = '';
  [...path].forEach((char, index, all) => {
    segment += pathChar(char);
    if (segment && (SEPARATORS.includes(char) || index === all.length - 1)) {
      result += `${segment}/`;
      segment = '';
    }
  });
  return result;
}

function pathChar(char: string): string {
  if (/[A-Za-z0-9_]/.test(char)) return char;
  return '*#%$'.includes(char) ? '*' : '';
}
