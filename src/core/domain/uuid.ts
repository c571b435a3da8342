const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-8][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

export function isUuid(value: unknown): value is string {
  return typeof value === 'string' && UUID.test(value);
}

/** Every id put into a request path passes through here, so that it can't lead to another path. */
export function pathId(id: string): string {
  if (!isUuid(id)) throw new Error('Invalid id');
  return id;
}
