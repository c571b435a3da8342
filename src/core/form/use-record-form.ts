import type { Reading } from '@/core/query/reading';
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

/** Makes a record for the list that `query` reads, by a request without a key. */
export function useNewRecordForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  options: FormOptions<Data, Reply> = {},
): Form<Entries, () => Promise<Reply>> {
  return useForm(query, defaults, { ...options, creates: true });
}
