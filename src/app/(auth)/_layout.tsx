import { ScreenStack } from '@/core/navigation/screen-stack';

export default function AuthLayout() {
  return <ScreenStack />;
}
