import { Vibration } from 'react-native';

/** Milliseconds, waiting and vibrating in turn, starting with a wait. */
export function vibrate(pattern: number[]): void {
  Vibration.vibrate(pattern);
}
