import { useRouter } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { canOpen, SCREEN_RULES, type ScreenKey } from '@/core/domain/operations/ops-screens';
import { Notice } from '@/core/ui/cards/notice';
import { AreaNotice } from '@/core/ui/screen/ops-frame';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { useOps } from './ops-provider';
import { OPS_PROPERTIES, useReturnToOpsHome } from './ops-routes';
import { OpsStatusView } from './ops-status-view';

interface OpsGateProps extends PropsWithChildren {
  screen: ScreenKey;
}

/**
 * Around the content of every operations screen: draws it once a property is open at which the user may open it, anew
 * for each property.
 */
export function OpsGate({ screen, children }: OpsGateProps) {
  const { status, scope, propertyId } = useOps();
  if (status === 'ready' && !canOpen(scope, screen)) return <NoAccess screen={screen} />;
  // A reading that fails in the background takes nothing from the screen, and nothing of what is being typed there.
  const hasFailed = status === 'error' || status === 'unavailable';
  if (status !== 'ready' && !(hasFailed && canOpen(scope, screen))) return <NotReady screen={screen} />;
  return (
    <AreaNotice key={propertyId} value={hasFailed && <OpsStatusView />}>
      {children}
    </AreaNotice>
  );
}

function NotReady({ screen }: { screen: ScreenKey }) {
  const { status } = useOps();
  const router = useRouter();
  return (
    <OpsScreen title={SCREEN_RULES[screen].title}>
      <OpsStatusView />
      {status === 'choose' && (
        <Notice
          title="Choose a property"
          actionLabel="Open property list"
          onAction={() => router.replace(OPS_PROPERTIES)}
        />
      )}
    </OpsScreen>
  );
}

function NoAccess({ screen }: { screen: ScreenKey }) {
  const { property } = useOps();
  const returnHome = useReturnToOpsHome();
  return (
    <OpsScreen title={SCREEN_RULES[screen].title} subtitle={property?.name}>
      <Notice
        tone="warning"
        title="No access"
        message="Your role at this property does not include this screen. Ask your manager if you need it."
        actionLabel="Back to dashboard"
        onAction={returnHome}
      />
    </OpsScreen>
  );
}
