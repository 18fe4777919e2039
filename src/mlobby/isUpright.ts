/** How the device is held. An iPhone's screen keeps its size when it is turned, and an older one tells only an angle. */
export function isUpright(page: Window = window): boolean {
  const type: string | undefined = page.screen.orientation?.type;
  if (type) return type.startsWith('portrait');
  const angle: unknown = Reflect.get(page, 'orientation');
  return typeof angle === 'number' ? angle % 180 === 0 : page.screen.width < page.screen.height;
}
