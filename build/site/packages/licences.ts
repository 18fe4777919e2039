import { packageFile } from './packageFile.ts';

interface EmojiInfo {
  name: string;
  author: { name: string; url: string };
  license: { title: string };
}

/** Packages that are served in part, each with what is taken and the file that holds its notice. */
const NOTICES: [what: string, path: string][] = [
  ['Styles of the controls: Bootstrap', 'bootstrap/LICENSE'],
  ['Digests: js-md5', 'js-md5/LICENSE.txt'],
  ['Typeface: Onest', '@fontsource-variable/onest/LICENSE'],
  ['Icons: Font Awesome Free', '@fortawesome/fontawesome-free/LICENSE.txt'],
  ['Flat chess pieces', '@chessire/pieces/ORIGINAL-GRAPHICS-LICENSE'],
  ['Avatars: Lorelei', '@dicebear/lorelei/LICENSE'],
];

/** The emoji package names its author and licence, and leaves the licence's words out. */
function emojiNotice(): string {
  const { author, license } = JSON.parse(packageFile('@iconify-json/fluent-emoji-flat/info.json')) as EmojiInfo;
  if (license.title !== 'MIT') throw new Error(`The emoji come under another licence: ${license.title}`);
  const bootstrap = packageFile('bootstrap/LICENSE');
  const terms = bootstrap.slice(bootstrap.indexOf('Permission is hereby granted'));
  return `MIT License\n\nCopyright (c) ${author.name} (${author.url})\n\n${terms}`;
}

/** The notices of all that others have made and the site gives out. */
export function licences(): string {
  const notices = NOTICES.map(([what, path]) => [what, packageFile(path)]);
  notices.push(['Smileys, gifts and ways to pay: Fluent Emoji', emojiNotice()]);
  return notices
    .map(([what, notice]) => `${what}\n${'='.repeat(what?.length ?? 0)}\n\n${notice?.trim()}\n`)
    .join('\n\n');
}
