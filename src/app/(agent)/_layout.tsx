import { UserRole } from '@/core/domain/enums';
import { AreaGuard } from '@/core/navigation/area-guard';
import { ScreenStack } from '@/core/navigation/screen-stack';

export default function AgentLayout() {
  return (
    <AreaGuard admits={({ role }) => role === UserRole.TRAVEL_AGENT || role === UserRole.SUPER_ADMIN}>
      <ScreenStack />
    </AreaGuard>
  );
}
