import { useSyncExternalStore } from 'react';

// Browsers don't tell. On a screen that is touched, the keyboard is there while a text field has the focus.
const isOpen = () =>
  matchMedia('(pointer: coarse)').matches &&
  !!document.activeElement?.matches('textarea, input:not([type="checkbox"], [type="radio"], [type="file"])');

function listen(changed: () => void) {
  // The next field may get the focus that this one loses.
  const later = () => setTimeout(changed);
  document.addEventListener('focusin', later);
  document.addEventListener('focusout', later);
  return () => {
    document.removeEventListener('focusin', later);
    document.removeEventListener('focusout', later);
  };
}

export function useKeyboardOpen(): boolean {
  return useSyncExternalStore(listen, isOpen);
}
