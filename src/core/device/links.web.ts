import { showAlert } from './alert';
import type { ShareContent } from './links';

export type { ShareContent };

const PAGES = ['http:', 'https:', 'blob:'];
// These would run in the app's own page.
const SCRIPTS = ['javascript:', 'data:', 'vbscript:'];

export async function openUrl(url: string): Promise<boolean> {
  if (!URL.canParse(url)) return false;
  const { protocol } = new URL(url);
  if (SCRIPTS.includes(protocol)) return false;
  if (PAGES.includes(protocol)) {
    const tab = window.open(url, '_blank');
    if (!tab) return false;
    tab.opener = null;
    return true;
  }
  // Other apps (telephone, e-mail, payment) are handed the address; the browser doesn't tell whether one took it.
  window.location.assign(url);
  return true;
}

export async function shareText({ title, message, url }: ShareContent): Promise<void> {
  if (navigator.share) {
    try {
      await navigator.share({ title, text: message, url });
      return;
    } catch (failure) {
      if (failure instanceof DOMException && failure.name === 'AbortError') return;
    }
  }
  await navigator.clipboard.writeText(url ? `${message}\n${url}` : message);
  showAlert('Copied', 'The text is on your clipboard. Paste it wherever you want to share it.');
}
