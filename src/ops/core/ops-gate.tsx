import { useRouter } from 'expo-router';
import { useState, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { canOpen, SCREEN_RULES, type ScreenKey } from '@/core/domain/operations/ops-screens';
import { Notice } from '@/core/ui/cards/notice';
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
  const [wasOpen, setWasOpen] = useState(false);

  const isAdmitted = canOpen(scope, screen);
  const isOpen = status === 'ready' && isAdmitted;
  // A reading that failed in the background hides the screen, but must not throw away what is being typed there.
  const isKept = isOpen || (wasOpen && isAdmitted && (status === 'error' || status === 'unavailable'));
  if (isKept !== wasOpen) setWasOpen(isKept);

  return (
    <>
      {isKept && (
        <View key={propertyId} aria-hidden={!isOpen} style={isOpen ? styles.shown : styles.hidden}>
          {children}
        </View>
      )}
      {!isOpen && (status === 'ready' ? <NoAccess screen={screen} /> : <NotReady screen={screen} />)}
    </>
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

const styles = StyleSheet.create({
  shown: { flex: 1 },
  hidden: { display: 'none' },
});
