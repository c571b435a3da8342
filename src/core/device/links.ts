import { Linking, Share } from 'react-native';

export type ShareContent = { title?: string; message: string; url?: string };

/** Opens a page, a telephone number or another app outside this one; false when nothing on the phone takes it. */
export async function openUrl(url: string): Promise<boolean> {
  try {
    await Linking.openURL(url);
    return true;
  } catch {
    return false;
  }
}

/** Resolves when the share sheet has closed, also without a choice; rejects when there is none. */
export async function shareText({ title, message, url }: ShareContent): Promise<void> {
  // Android's share sheet takes a text and no address beside it.
  await Share.share({ title, message: url ? `${message}\n${url}` : message }, { dialogTitle: title });
}
