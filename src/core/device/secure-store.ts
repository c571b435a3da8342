import * as SecureStore from 'expo-secure-store';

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
  const text = await SecureStore.getItemAsync(key);
  if (changes === changesBefore) readTexts.set(key, text);
  return text;
}

export async function deleteSecureItem(key: string): Promise<void> {
  await change(SecureStore.deleteItemAsync(key));
}
