import { apiError } from '@/core/api/api-error';
import type { Reading } from './reading';

/**
 * What the server holds at this moment: for the first step of a write that would otherwise rest on an old picture. A
 * failure says that nothing has been sent.
 */
export async function readNow<Data>(query: Reading<Data>): Promise<Data> {
  const askedAt = Date.now();
  const { data, isError, error, dataUpdatedAt } = await query.refetch();
  // A reading that was given up, as another hotel was chosen or the user signed out, gives what was read before.
  const isGivenUp = dataUpdatedAt < askedAt;
  if (isError || isGivenUp || data === undefined) throw new Error(`Nothing was sent. ${apiError(error)}`);
  return data;
}
