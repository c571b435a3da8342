import { ScreenStack } from '@/core/navigation/screen-stack';
import { GuestStayProvider } from '@/links/stay/open-stay';

export default function StayLayout() {
  return (
    <GuestStayProvider>
      <ScreenStack />
    </GuestStayProvider>
  );
}
