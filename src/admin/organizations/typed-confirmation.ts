// What an administrator types before a hotel or an organization changes hands.

export function isReason(text: string): boolean {
  const { length } = text.trim();
  return length >= 3 && length <= 500;
}

/** Letter case counts. */
export function isTypedName(typed: string, name: string): boolean {
  return typed.trim() === name;
}
