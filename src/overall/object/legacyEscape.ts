/** The old escaping of the web, which server and addresses expect: codes above 255 as "%u" and four digits. */
export function legacyEscape(text: string): string {
  return text.replace(/[^\w@*+\-./]/g, (char) => {
    const code = char.charCodeAt(0).toString(16).toUpperCase();
    return code.length > 2 ? `%u${code.padStart(4, '0')}` : `%${code.padStart(2, '0')}`;
  });
}
