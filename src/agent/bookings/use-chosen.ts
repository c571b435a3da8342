import { useState } from 'react';

/**
 * One of what is offered by now: what was chosen as long as that is among it, else the usual one or the first. Empty while
 * nothing is offered or the offer is still being read, so that nothing chosen from an earlier list counts.
 */
export function useChosen<Value extends string>(
  offered: readonly Value[] | undefined,
  start: Value | '' = '',
  usual?: Value | null,
): [Value | '', (value: Value) => void] {
  const [chosen, choose] = useState(start);
  const valid = [chosen, usual, offered?.[0]].find((value) => !!value && offered?.includes(value)) ?? '';
  if (valid && valid !== chosen) choose(valid);
  return [valid, choose];
}
