import * as SecureStore from 'expo-secure-store';
import { memberOf } from '@/core/domain/look-up';

// Every request reads the access token, and the phone takes its time to decrypt one: a text that was read
// once is kept until anything is written.
const readTexts = new Map<string, string | null>();
let changes = 0;

function forgetReadTexts() {
  readTexts.clear();
  changes += 1;
}

async function change(write: Promise<void>): Promise<void> {
  forgetReadTexts();
  try {
    await write;
  } finally {
    forgetReadTexts();
  }
}

export async function setSecureItem(key: string, value: string): Promise<void> {
  await change(SecureStore.setItemAsync(key, value, { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK }));
}

export async function getSecureItem(key: string): Promise<string | null> {
  const known = readTexts.get(key);
  if (known !== undefined) return known;

  const changesBefore = changes;
  try {
    const text = await SecureStore.getItemAsync(key);
    if (changes === changesBefore) readTexts.set(key, text);
    return text;
  } catch (failure) {
    // The phone has lost its key for the text. Every request reads a token first, so a failure here would also keep
    // the user from signing in anew.
    if (memberOf(failure, 'code') === 'ERR_DECRYPT') return null;
    throw failure;
  }
}

export async function deleteSecureItem(key: string): Promise<void> {
  await change(SecureStore.deleteItemAsync(key));
}
