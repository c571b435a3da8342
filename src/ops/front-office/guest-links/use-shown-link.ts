import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { shareText } from '@/core/device/links';
import { GUEST_QR_VISIBLE_MS } from '@/links/app-link-rules';

/** Phones say that the app is in the background within this time after a share sheet has opened. */
const SHEET_OPENS = 1000;

/**
 * Holds the reply with a guest's link, which can't be asked for again, for as long as it may be seen: ten minutes, and
 * only while the app is in front or its share sheet over it.
 */
export function useShownLink<Reply>() {
  const [reply, setReply] = useState<Reply | null>(null);
  const isSharing = useRef(false);
  const [shares, setShares] = useState(0);

  const follow = useEffectEvent((state: string) => {
    if (state === 'active') isSharing.current = false;
    else if (state === 'background' && !isSharing.current) setReply(null);
  });
  useEffect(() => {
    if (!reply) return;
    const timer = setTimeout(() => setReply(null), GUEST_QR_VISIBLE_MS);
    const subscription = AppState.addEventListener('change', (state) => follow(state));
    return () => {
      clearTimeout(timer);
      subscription.remove();
    };
  }, [reply]);

  useEffect(() => {
    // Android answers as soon as the sheet opens: only the app's return tells that it has closed.
    const timer = setTimeout(() => {
      if (AppState.currentState === 'active') isSharing.current = false;
    }, SHEET_OPENS);
    return () => clearTimeout(timer);
  }, [shares]);

  async function share(message: string) {
    isSharing.current = true;
    // A share that failed or was cancelled needs no word.
    await shareText({ message }).catch(() => {});
    setShares((count) => count + 1);
  }

  return { reply, show: setReply, hide: () => setReply(null), share };
}
