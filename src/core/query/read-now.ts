import { apiError } from '@/core/format/api-error';
import type { Reading } from './reading';

/**
 * What the server holds at this moment: for the first step of a write that would otherwise rest on an old picture. A
 * failure says that nothing has been sent.
 */
export async function readNow<Data>(query: Reading<Data>): Promise<Data> {
  const { data, isError, error } = await query.refetch();
  if (isError || data === undefined) throw new Error(`Nothing was sent. ${apiError(error)}`);
  return data;
}
