/** Browsers have this source on secure pages only. */
export function randomUuid(): string | undefined {
  return globalThis.crypto?.randomUUID?.();
}
