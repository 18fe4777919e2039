/** Firefox and Safari would open a dropped file or link in place of the client. Text still goes into fields. */
export function refuseDrops(page: Document): void {
  const refuse = (event: DragEvent): void => {
    const isField = event.target instanceof Element && event.target.matches('input, textarea');
    if (!isField || event.dataTransfer?.types.includes('Files')) event.preventDefault();
  };
  for (const type of ['dragover', 'drop'] as const) page.addEventListener(type, refuse);
}
