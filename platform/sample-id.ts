/** Sample records keep their ids from start to start, so that links to them last. Each kind of record has its own word. */
export function sampleId(kind: string, number: number): string {
  let word = 0x811c9dc5;
  for (let at = 0; at < kind.length; at += 1) word = Math.imul(word ^ kind.charCodeAt(at), 0x01000193);
  const start = (word >>> 0).toString(16).padStart(8, '0');
  return `${start}-0000-4000-8000-${String(number).padStart(12, '0')}`;
}
