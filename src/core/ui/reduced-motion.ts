import { AccessibilityInfo } from 'react-native';

let reduced = false;
const remember = (value: boolean) => {
  reduced = value;
};
void AccessibilityInfo.isReduceMotionEnabled().then(remember, () => undefined);
AccessibilityInfo.addEventListener('reduceMotionChanged', remember);

/** The phone's own setting, known without waiting so that an animation can be left out from its first frame. */
export const prefersReducedMotion = () => reduced;

/** How a panel comes and goes: `<Modal animationType={panelAnimation()}>`. */
export const panelAnimation = () => (reduced ? 'none' : 'fade');
