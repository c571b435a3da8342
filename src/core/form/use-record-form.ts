import type { BuildResult } from '@/core/domain/build-result';
import { readNow } from '@/core/query/read-now';
import type { Reading } from '@/core/query/reading';
import { holds } from './use-entries';
import { useForm, type Form, type FormOptions } from './use-form';

/**
 * Changes a record that others change too: `useRecordForm(guest, data, guestEntries, { refresh, onDone })`, drawn inside
 * `<Loaded afresh>`. Untouched fields follow the server, edited ones stay.
 */
export function useRecordForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  data: Data,
  entriesOf: (data: Data) => Entries,
  options: FormOptions<Data, Reply> = {},
): Form<Entries, () => Promise<Reply>> {
  return useForm(query, entriesOf(data), options, entriesOf);
}

/**
 * `useRecordForm` for a request that carries the whole record: what a colleague has changed since must stay in it. So it
 * is made by `bodyOf` from what the server holds at that moment, with what was typed: `form.send((body) => …)`.
 */
export function useWholeRecordForm<Data, Entries extends object, Body extends object, Reply = unknown>(
  query: Reading<Data>,
  data: Data,
  entriesOf: (data: Data) => Entries,
  bodyOf: (entries: Entries, data: Data) => BuildResult<Body>,
  options: FormOptions<Data, Reply> = {},
): Form<Entries, (body: Body) => Promise<Reply>> {
  const form = useRecordForm(query, data, entriesOf, { ...options, isDone: options.isDone ?? isSaved });

  function bodyFor(latest: Data) {
    return bodyOf({ ...entriesOf(latest), ...form.edited }, latest);
  }
  function isSaved(latest: Data): boolean {
    const stored = bodyOf(entriesOf(latest), latest);
    const wanted = bodyFor(latest);
    return stored.ok && wanted.ok && holds(stored.value, wanted.value);
  }
  return {
    ...form,
    send(send, question) {
      const typed = bodyFor(data);
      if (!typed.ok) return form.refuse(typed.error);
      form.send(async () => {
        const latest = bodyFor(await readNow(query));
        if (!latest.ok) throw new Error(latest.error);
        return send(latest.value);
      }, question);
    },
  };
}

/** Makes a record for the list that `query` reads, by a request without a key. */
export function useNewRecordForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  options: FormOptions<Data, Reply> = {},
): Form<Entries, () => Promise<Reply>> {
  return useForm(query, defaults, { ...options, creates: true });
}
