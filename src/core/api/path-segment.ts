/**
 * An id or a typed reference as one segment of a request path. "." and ".." are refused: they would move the
 * request to another path, and no encoding keeps a URL parser from reading them so.
 */
export function pathSegment(value: string): string {
  if (value === '.' || value === '..') throw new Error('Invalid id');
  return encodeURIComponent(value);
}
