/** What may only stand in `@keyframes`, or must not stand anywhere: a browser or its settings do not follow it, or not in time. */
const FORMS: [form: RegExp, reason: string][] = [
  [
    /(?<!--vm_vh:\s*)(?<![\w.])[\d.]+d?vh\b/g,
    'reaches below the bars of a phone: the height that is seen is var(--vm_vh)',
  ],
  [
    /:has\((?:[^()]|\([^()]*\))*:empty/g,
    'is not looked at again in WebKit when a text comes later: ask for [data-written]',
  ],
  [
    /:has\((?:[^()]|\([^()]*\))*\)[^,{}]*[\s>+~](?:\*|:(?!is\()[\w-]+(?:\([^()]*\))?)(?=\s*[,{])/g,
    'has Chromium style the whole page anew for every step of a flying card: say which elements',
  ],
  [
    /(?<![\w-])transform:\s*none/g,
    'leaves an SVG attribute in force in WebKit: translate(0, 0) does the same everywhere',
  ],
  [
    /(?<=(?<![\w.-])tr\s*\{[^{}]*)position:\s*relative/g,
    'places nothing by the row of a table in WebKit: what lies in it lands at the edge of the window',
  ],
  [
    /(?<=(?<![\w.-])br\s*\{[^{}]*)margin[\w-]*:/g,
    'makes an empty line lower in Firefox alone: the others keep its full height',
  ],
  [
    /(?<=\.vmcl_(?:felt_hint|at_combs)\s*\{[^{}]*)(?<![\w-])width:[^;}]*/g,
    'changes no foreignObject in WebKit: give it to what lies in it',
  ],
  [/(?<![\w-])(?:subgrid|[\d.]+r?lh)\b/g, 'is unknown to the oldest browsers of the README'],
  [
    /@(?:media|container)[^{]*?\dpx/g,
    "knows nothing of the size that the player's browser gives to letters, which everything follows: write em",
  ],
  [
    /(?<!-webkit-(?:mask|user-select)[^;]*;\s*)(?<![\w-])(?:mask(?:-image)?|user-select):/g,
    'is known to some of the browsers with -webkit- only',
  ],
];

const KEYFRAMES = /@keyframes[^{]*\{(?:[^{}]|\{[^{}]*\})*\}/g;
const CONDITIONS = /@supports[^{]*\{/g;

/** The same text with nothing but its line breaks, so that the lines after it keep their numbers. */
const blank = (text: string): string => text.replace(/[^\n]/g, ' ');

/** Forms of a style sheet that one of the browsers does not follow, or not in time, each with its line and the reason. */
export function styleFaults(file: string, css: string): string[] {
  const rules = [/\/\*[\s\S]*?\*\//g, KEYFRAMES, CONDITIONS].reduce((text, part) => text.replace(part, blank), css);
  return FORMS.flatMap(([form, reason]) =>
    [...rules.matchAll(form)].map(({ 0: found, index }) => {
      const line = rules.slice(0, index).split('\n').length;
      return `${file}:${line}: "${found}" ${reason}`;
    }),
  );
}
