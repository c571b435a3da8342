import { useSegments } from 'expo-router';
import { canEnterOps, mustChangePassword } from '@/core/domain/operations/ops-permissions';
import type { User } from '@/core/domain/user';
import { AreaGuard } from '@/core/navigation/area-guard';
import { lazyPart } from '@/core/navigation/lazy-part';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';

const CHANGE_PASSWORD = 'change-password';

const OpsArea = lazyPart(async () => (await import('@/ops/core/ops-area')).OpsArea, <ScreenSpinner />);

export default function OpsLayout() {
  const isChangingPassword = useSegments().at(-1) === CHANGE_PASSWORD;
  const firstOpens = (user: User) =>
    mustChangePassword(user) && !isChangingPassword ? (`/(ops)/${CHANGE_PASSWORD}` as const) : null;

  return (
    <AreaGuard admits={(user) => canEnterOps(user.role)} firstOpens={firstOpens}>
      <OpsArea />
    </AreaGuard>
  );
}
