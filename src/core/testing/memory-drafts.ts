// Stands in for the phone's files in every test, beside its secure storage and emptied with it.
import { memoryStore } from './memory-secure-store';

const keyOf = (userId: string, name = '') => `draft ${userId} ${name}`;

export const readDraft = (userId: string, name: string) => memoryStore.items.get(keyOf(userId, name)) ?? '';

export function addToDraft(userId: string, name: string, text: string): void {
  memoryStore.items.set(keyOf(userId, name), readDraft(userId, name) + text);
}

export function deleteDraft(userId: string, name: string): void {
  memoryStore.items.delete(keyOf(userId, name));
}

export function deleteDrafts(exceptUserId?: string): void {
  for (const key of memoryStore.items.keys()) {
    if (key.startsWith('draft ') && !(exceptUserId && key.startsWith(keyOf(exceptUserId)))) {
      memoryStore.items.delete(key);
    }
  }
}
