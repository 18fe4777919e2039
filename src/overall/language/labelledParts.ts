/** What has been labelled, for as long as anybody holds it. */
const parts = new Set<WeakRef<ParentNode>>();
const known = new WeakSet<ParentNode>();
const ended = new FinalizationRegistry<WeakRef<ParentNode>>((part) => parts.delete(part));

export function keepLabelled(root: ParentNode): void {
  if (known.has(root)) return;
  const part = new WeakRef(root);
  known.add(root);
  parts.add(part);
  ended.register(root, part);
}

/** Closed windows, tabs that are not shown and rows that wait for their next use. */
export function getPartsOffPage(): ParentNode[] {
  return [...parts].flatMap((part) => part.deref() ?? []).filter((root) => !document.contains(root));
}
