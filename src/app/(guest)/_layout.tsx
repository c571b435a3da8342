import { ScreenStack } from '@/core/navigation/screen-stack';

export default function GuestLayout() {
  return <ScreenStack />;
}
