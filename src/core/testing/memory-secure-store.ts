// Stands in for the phone's secure storage in every test. A test may replace `failing` to see failures.
const items = new Map<string, string>();

export const memoryStore = { items, failing: false };

function check() {
  if (memoryStore.failing) throw new Error('secure storage is not available');
}

export async function setSecureItem(key: string, value: string): Promise<void> {
  check();
  items.set(key, value);
}

export async function getSecureItem(key: string): Promise<string | null> {
  check();
  return items.get(key) ?? null;
}

export async function deleteSecureItem(key: string): Promise<void> {
  check();
  items.delete(key);
}
