import { useEffect, useEffectEvent, useRef } from 'react';
import { readNow } from './read-now';
import type { Reading } from './reading';

/** Why nothing may be sent: what the user agrees to (a price, a balance, a guest) has changed since it was `shown`. */
export type Objection<Data> = (latest: Data, shown: Data) => string | null;

/** For the `check` of a write. */
export interface Check<Data = unknown> {
  /** Reads now, with the question, so that no press waits for it. */
  begin: () => void;
  /** Gives the latest, or throws the objection; the next press agrees to what has been read. */
  pass: () => Promise<Data>;
}

/** How old a reading may be at the press, in milliseconds. */
const STILL_NEW = 2000;

/** What was shown when the user was asked, and the last reading that was begun for them. */
interface Picture<Data> {
  shown: Data | undefined;
  askedAt: number;
  reading?: Promise<Data>;
  /** When the reading was begun that `shown` came from at the last press. */
  toldAt?: number;
  /** `shown` is from before a change that the user has just made: what they agree to is what that has made of it. */
  isOvertaken?: boolean;
}

function checkOf<Data>(
  now: () => Reading<Data>,
  picture: Picture<Data>,
  objection?: Objection<Data>,
): Check<Data> {
  function begin(): Promise<Data> {
    const reading = readNow(now());
    Object.assign(picture, { reading, askedAt: Date.now() });
    // Told at the press, which reads again.
    reading.catch(() => picture.reading === reading && (picture.reading = undefined));
    return reading;
  }
  return {
    begin: () => void begin(),
    async pass() {
      const isNew = Date.now() - picture.askedAt <= STILL_NEW;
      const read = await ((isNew && picture.reading) || begin());
      // A list that reads itself again may know more by now.
      const { data, dataUpdatedAt } = now();
      const latest = isNew && data !== undefined && dataUpdatedAt > picture.askedAt ? data : read;
      const { shown } = picture;
      Object.assign(picture, { shown: latest, toldAt: picture.askedAt });
      const reason = shown === undefined ? null : objection?.(latest, shown);
      if (reason) throw new Error(reason);
      return latest;
    },
  };
}

/** For a button: the user agrees to what is shown at this moment. */
export function asShown<Data>(query: Reading<Data>, objection: Objection<Data>): Check<Data> {
  return checkOf(() => query, { shown: query.data, askedAt: 0 }, objection);
}

/**
 * For a sheet or panel: the user agrees to what was shown when it opened, whatever polls bring later. It reads again when
 * it opens, so that a quick press need not wait: `const agreed = useAgreed(order, isOpen)`, then
 * `check: agreed((latest, shown) => …)`. With `afresh` for what takes a while to fill in: that reading is too old then.
 */
export function useAgreed<Data>(query: Reading<Data>, isOpen = true) {
  const latest = useRef(query);
  const picture = useRef<Picture<Data>>({ shown: undefined, askedAt: 0 });
  useEffect(() => {
    latest.current = query;
  });
  const isRead = query.data !== undefined;
  const isOvertaken = !!query.isOvertaken;
  const open = useEffectEvent(() => {
    const { data, dataUpdatedAt } = query;
    // Drawn before it was given what a refusal has just told: that is what counts.
    if (dataUpdatedAt < (picture.current.toldAt ?? 0)) return;
    picture.current = { shown: data, askedAt: dataUpdatedAt, isOvertaken };
    if (data !== undefined && Date.now() - dataUpdatedAt <= STILL_NEW) {
      picture.current.reading = Promise.resolve(data);
    } else checkOf(() => latest.current, picture.current).begin();
  });
  useEffect(() => {
    if (isOpen && isRead) open();
  }, [isOpen, isRead]);
  useEffect(() => {
    if (isOpen && !isOvertaken && picture.current.isOvertaken) open();
  }, [isOpen, isOvertaken]);
  return (objection?: Objection<Data>, afresh = false) => {
    if (afresh) picture.current.askedAt = 0;
    return checkOf(() => latest.current, picture.current, objection);
  };
}
