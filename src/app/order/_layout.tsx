/*
 * Puts the screens of this folder into a shared ScreenStack.
 */
import { ScreenStack } from '@/core/navigation/screen-stack';

export default function OrderLayout() {
  return <ScreenStack />;
}
