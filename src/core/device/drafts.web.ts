const PREFIX = 'talvor_draft_';
const keyOf = (userId: string, name = '') => `${PREFIX}${userId}_${name}`;

export function readDraft(userId: string, name: string): string {
  try {
    return localStorage.getItem(keyOf(userId, name)) ?? '';
  } catch {
    return '';
  }
}

export function addToDraft(userId: string, name: string, text: string): void {
  try {
    localStorage.setItem(keyOf(userId, name), readDraft(userId, name) + text);
  } catch {
    // The browser has no room for it. It is still on the screen.
  }
}

export function deleteDraft(userId: string, name: string): void {
  try {
    localStorage.removeItem(keyOf(userId, name));
  } catch {
    // Without storage there was none.
  }
}

export function deleteDrafts(exceptUserId?: string): void {
  try {
    const drafts = Object.keys(localStorage).filter((key) => key.startsWith(PREFIX));
    const others = drafts.filter((key) => !exceptUserId || !key.startsWith(keyOf(exceptUserId)));
    others.forEach((key) => localStorage.removeItem(key));
  } catch {
    // Without storage there were none.
  }
}
