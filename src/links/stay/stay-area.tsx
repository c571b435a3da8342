import { ScreenStack } from '@/core/navigation/screen-stack';
import { GuestStayProvider } from './open-stay';

/** The portal of a stay that was opened by its link. */
export function StayArea() {
  return (
    <GuestStayProvider>
      <ScreenStack />
    </GuestStayProvider>
  );
}
