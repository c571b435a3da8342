import { useState } from 'react';
import { AccessibilityInfo } from 'react-native';

let reduced = false;
const remember = (value: boolean) => {
  reduced = value;
};
void AccessibilityInfo.isReduceMotionEnabled().then(remember, () => undefined);
AccessibilityInfo.addEventListener('reduceMotionChanged', remember);

/** The phone's own setting, known without waiting so that an animation can be left out from its first frame. */
export const prefersReducedMotion = () => reduced;

const panelAnimation = () => (reduced ? 'none' : 'fade');

/**
 * How a panel comes and goes: `<Modal visible={isOpen} animationType={usePanelAnimation(isOpen)}>`. It stays the same while
 * the panel is open: another one would build it anew, and take the focus from its field.
 */
export function usePanelAnimation(isOpen: boolean) {
  const [animation, setAnimation] = useState<'none' | 'fade'>(panelAnimation);
  if (!isOpen && animation !== panelAnimation()) setAnimation(panelAnimation());
  return animation;
}
