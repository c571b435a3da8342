import * as ExpoSecureStore from 'expo-secure-store';

jest.mock('expo-secure-store', () => ({
  AFTER_FIRST_UNLOCK: 'after-first-unlock',
  getItemAsync: jest.fn(),
  setItemAsync: jest.fn(),
  deleteItemAsync: jest.fn(),
}));

// With its extension, the name leads to the real module and not to the one in memory that tests get.
const { getSecureItem, setSecureItem, deleteSecureItem } =
  jest.requireActual<typeof import('./secure-store')>('./secure-store.ts');

const phone = jest.mocked(ExpoSecureStore);

it('decrypts a text once, until something is written', async () => {
  phone.getItemAsync.mockResolvedValue('first');
  expect(await getSecureItem('key')).toBe('first');
  expect(await getSecureItem('key')).toBe('first');
  expect(phone.getItemAsync).toHaveBeenCalledTimes(1);

  await setSecureItem('key', 'second');
  expect(phone.setItemAsync).toHaveBeenCalledWith('key', 'second', {
    keychainAccessible: 'after-first-unlock',
  });
  phone.getItemAsync.mockResolvedValue('second');
  expect(await getSecureItem('key')).toBe('second');

  await deleteSecureItem('key');
  phone.getItemAsync.mockResolvedValue(null);
  expect(await getSecureItem('key')).toBeNull();
});

it('does not keep what was read while a write was under way', async () => {
  let finishWriting = () => {};
  phone.setItemAsync.mockReturnValue(new Promise((resolve) => (finishWriting = resolve)));
  phone.getItemAsync.mockResolvedValue('old');

  const writing = setSecureItem('other', 'new');
  expect(await getSecureItem('other')).toBe('old');
  finishWriting();
  await writing;

  phone.getItemAsync.mockResolvedValue('new');
  expect(await getSecureItem('other')).toBe('new');
});

it('reads as nothing what the phone can no longer decrypt', async () => {
  phone.getItemAsync.mockRejectedValueOnce(
    Object.assign(new Error('Could not decrypt'), { code: 'ERR_DECRYPT' }),
  );
  expect(await getSecureItem('restored')).toBeNull();
  phone.getItemAsync.mockRejectedValueOnce(new Error('The storage is not there'));
  await expect(getSecureItem('restored')).rejects.toThrow();
});
