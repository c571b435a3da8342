import { Directory, File, Paths } from 'expo-file-system';

// What takes so long to type that it must outlive the app, which the phone may end at any moment. Each draft belongs to a
// user. The phone may have no room for it, or have lost it: nothing here fails.

const folder = () => new Directory(Paths.document, 'drafts');
const nameOf = (text: string) => text.replace(/[^A-Za-z0-9_-]/g, '');
const fileOf = (userId: string, name: string) => new File(folder(), nameOf(userId), nameOf(name));

/** Empty when there is none. */
export function readDraft(userId: string, name: string): string {
  try {
    return fileOf(userId, name).textSync();
  } catch {
    return '';
  }
}

/** Adds to its end, so that a change costs the same however long it is. */
export function addToDraft(userId: string, name: string, text: string): void {
  try {
    const file = fileOf(userId, name);
    if (!file.exists) file.create({ intermediates: true });
    file.write(text, { append: true });
  } catch {
    // It is still on the screen.
  }
}

export function deleteDraft(userId: string, name: string): void {
  try {
    fileOf(userId, name).delete();
  } catch {
    // There was none.
  }
}

/** Those of everybody, or of everybody else. */
export function deleteDrafts(exceptUserId = ''): void {
  try {
    const others = folder()
      .list()
      .filter(({ name }) => name !== nameOf(exceptUserId));
    others.forEach((entry) => entry.delete());
  } catch {
    // There were none.
  }
}
