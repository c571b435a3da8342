import { hashKey } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

const REST = 400;

/**
 * True for a moment after `shown` has changed, so that no tap meant for what stood there before hits what stands there
 * now. `shown` names the cards in their order, with what their buttons do:
 * `const isResting = useJustChanged(rooms.map((room) => [room.id, room.status]))`, then `disabled={isResting || …}`.
 */
export function useJustChanged(shown: unknown): boolean {
  const name = hashKey([shown]);
  const [last, setLast] = useState({ name, isResting: false });
  // While drawing and not after: the new buttons must not work even once.
  if (last.name !== name) setLast({ name, isResting: true });

  useEffect(() => {
    if (!last.isResting) return;
    const timer = setTimeout(() => setLast({ name: last.name, isResting: false }), REST);
    return () => clearTimeout(timer);
  }, [last]);
  return last.isResting;
}
