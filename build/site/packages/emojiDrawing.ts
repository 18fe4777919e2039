import { packageFile } from './packageFile.ts';

interface EmojiSet {
  icons: Record<string, { body: string } | undefined>;
}

let emojis: EmojiSet | null = null;

/** A drawing of the emoji package as a file of its own. */
export function emojiDrawing(name: string): string {
  emojis ??= JSON.parse(packageFile('@iconify-json/fluent-emoji-flat/icons.json')) as EmojiSet;
  const icon = emojis.icons[name];
  if (!icon) throw new Error(`There is no emoji "${name}"`);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${icon.body}</svg>`;
}
