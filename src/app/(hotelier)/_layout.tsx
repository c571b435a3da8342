import { UserRole } from '@/core/domain/enums';
import { AreaGuard } from '@/core/navigation/area-guard';
import { ScreenStack } from '@/core/navigation/screen-stack';

export default function HotelierLayout() {
  return (
    <AreaGuard admits={({ role }) => role === UserRole.HOTELIER || role === UserRole.SUPER_ADMIN}>
      <ScreenStack />
    </AreaGuard>
  );
}
