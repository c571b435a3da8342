import { apiStatus, isUnanswered } from '@/core/format/api-error';
import { newKey } from '@/core/format/idempotency-key';
import { keptAttempts, type Target } from './kept-attempts';

/**
 * For a press without a form, and for a form that stays editable after a lost reply: an attempt without an answer leaves
 * its key to the next one at the same target. So the target names all that makes two attempts the same one.
 */
export async function sendWithKey<Reply>(
  userId: string,
  target: Target,
  prefix: string,
  send: (key: string) => Promise<Reply>,
): Promise<Reply> {
  const key = keptAttempts.get<string>(userId, target) ?? newKey(prefix);
  // Kept from the start: the screen can be closed, and another attempt begun, before this one ends.
  keptAttempts.keep(userId, target, key);
  try {
    const reply = await send(key);
    keptAttempts.drop(userId, target);
    return reply;
  } catch (failure) {
    if (!isUnanswered(failure) && apiStatus(failure) !== 401) keptAttempts.drop(userId, target);
    throw failure;
  }
}
