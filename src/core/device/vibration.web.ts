/** Milliseconds, waiting and vibrating in turn, starting with a wait. */
export function vibrate(pattern: number[]): void {
  // Browsers start with a vibration; one of no length stands for it. Many have no vibration at all.
  navigator.vibrate?.([0, ...pattern]);
}
