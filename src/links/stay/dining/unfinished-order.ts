import { roomOrderStorage } from '@/core/session/storage';
import { keptAttempts } from '@/core/write/kept-attempts';
import { restoredOrder, saveableOrder, type UnfinishedOrder } from './room-order-draft-rules';

// Guests who were told what to pay may have paid. Their order is there again when they come back from the other tabs, and
// when the phone has ended the app while they were in their UPI app. It belongs to the stay, whoever is signed in.

const targetOf = (stayToken: string) => ['unfinished room order', stayToken];

export const unfinishedOrder = {
  get: (stayToken: string) => keptAttempts.get<UnfinishedOrder>('', targetOf(stayToken)),

  /** Until the phone has it, nothing may be sent. */
  keep(stayToken: string, order: UnfinishedOrder): Promise<void> {
    keptAttempts.keep('', targetOf(stayToken), order);
    return roomOrderStorage.save(stayToken, saveableOrder(order));
  },

  forget(stayToken: string): void {
    if (!unfinishedOrder.get(stayToken)) return;
    keptAttempts.drop('', targetOf(stayToken));
    void roomOrderStorage.clear();
  },

  /** Before the stay is shown. What can't be used is gone for good. */
  async restore(stayToken: string | null): Promise<void> {
    if (stayToken && unfinishedOrder.get(stayToken)) return;
    const order = stayToken && restoredOrder(await roomOrderStorage.get(stayToken));
    if (order) keptAttempts.keep('', targetOf(stayToken), order);
    else await roomOrderStorage.clear();
  },
};
