/** Stands in a log where a secret stood. */
const MASK = '***';

const NAMES =
  'x-codepackval|password|akey|pkey|key|signature|sign|sig|data|vars|json|secret|sid|' +
  'session_key|session_secret_key|access_token|auth_key|auth_sig';

/** A secret's name, the quote that ends the name (JSON) and the separator before its value. */
const NAMED = new RegExp(
  `(?:(?<![\\w-])|(?<=%[0-9a-f]{2}|\\\\[nrt]))(?:${NAMES})(\\\\*["']|&quot;|%22)?([ \\t]*)(=|:|%3D|%3A)([ \\t]*)`,
  'gi',
);
const ELEMENT = new RegExp(`(<(${NAMES})(?:\\s[^<>]*)?>)[^<]+(?=</\\2>)`, 'gi');
const PACK = /(?:<|&lt;)pack\b[^<>]*/gi;
const PACK_VALUE = /(\bval\s*=\s*(?:\\*["']|&quot;))[^"'&\\]*/gi;
/** A link to a private table ends with its password. */
const LINK_KEY = /(\burl:\w+:\d+:\d+:)\w+/g;
/** The club's answer to a store's receipt names the tokens of the purchases. */
const TOKENS = /(<ok value=")[^"]+/gi;

/** Values that are masked wherever they stand, with or without a name. */
const remembered = new Set<string>();

/** Masks this value from now on in every text, such as the key of the protocol session. */
export function rememberSecret(value: string): void {
  if (value.length >= 8) remembered.add(value);
}

/** Gives a text that may go to a log: trees, forms, headers, query strings, JSON or plain lines without secrets. */
export function maskSecrets(text: string): string {
  let result = text;
  for (const secret of remembered) result = result.replaceAll(secret, MASK);
  result = result.replace(LINK_KEY, `$1${MASK}`).replace(PACK, (pack) => pack.replace(PACK_VALUE, `$1${MASK}`));
  return maskNamed(result.replace(ELEMENT, `$1${MASK}`).replace(TOKENS, `$1${MASK}`));
}

function maskNamed(text: string): string {
  let result = '';
  let done = 0;
  NAMED.lastIndex = 0;
  for (let found = NAMED.exec(text); found; found = NAMED.exec(text)) {
    const value = findValue(text, found, NAMED.lastIndex);
    if (value.end === value.begin) continue;
    result += text.slice(done, value.begin) + MASK;
    done = value.end;
    NAMED.lastIndex = done;
  }
  return result + text.slice(done);
}

interface Span {
  begin: number;
  end: number;
}

function findValue(text: string, found: RegExpExecArray, begin: number): Span {
  const [, nameQuote, blankBefore, separator, blankAfter] = found;
  const quote = matchAt(/\\*["']|&quot;|%22/y, text, begin);
  const close = quote ? findQuoteEnd(text, begin + quote.length, quote) : -1;
  // An apostrophe with more text right behind it is a letter of a query value, not its end.
  if (quote && !(quote === "'" && matchAt(/'[^\s&"<>/,}\]]/y, text, close)))
    return { begin: begin + quote.length, end: close };
  if (text[begin] === '<') return { begin, end: begin }; // a tree: its own attributes are masked by name
  if (nameQuote && (text[begin] === '{' || text[begin] === '[')) return { begin, end: findBracketEnd(text, begin) };
  return {
    begin,
    end:
      begin + (matchAt(valuePattern(separator, !!nameQuote, !!(blankBefore || blankAfter)), text, begin)?.length ?? 0),
  };
}

/** How far a value without quotes reaches depends on what kind of text it stands in. */
function valuePattern(separator: string, json: boolean, blanks: boolean): RegExp {
  if (json) return /[^,}\]\s]+/y;
  if (separator.startsWith('%')) return /(?:(?!%26)[^&\s"<>])+/iy;
  if (separator === ':') return /(?:(?!,\s*[\w-]+\s*:)[^\]\n])+/y;
  return blanks ? /[^\n]+/y : /[^&\s"<>]+/y;
}

function matchAt(pattern: RegExp, text: string, at: number): string | null {
  pattern.lastIndex = at;
  return pattern.exec(text)?.[0] ?? null;
}

/** A quote with more backslashes than the opening one belongs to the value. A value that was cut off ends the text. */
function findQuoteEnd(text: string, from: number, quote: string): number {
  for (let at = text.indexOf(quote, from); at >= 0; at = text.indexOf(quote, at + 1)) {
    let slashes = 0;
    while (at - slashes > from && text[at - slashes - 1] === '\\') slashes++;
    if (slashes === 0) return at;
  }
  return text.length;
}

function findBracketEnd(text: string, from: number): number {
  let depth = 0;
  for (const bracket of text.slice(from).matchAll(/"(?:[^"\\]|\\.)*"|[{}[\]]/g)) {
    if (bracket[0].startsWith('"')) continue;
    depth += bracket[0] === '{' || bracket[0] === '[' ? 1 : -1;
    if (depth === 0) return from + bracket.index + 1;
  }
  return text.length;
}
