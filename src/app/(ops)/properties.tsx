import { Pressable, StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { useOps } from '@/ops/core/ops-provider';
import { useLeaveOps, useReturnToOpsHome } from '@/ops/core/ops-routes';
import { OpsStatusView } from '@/ops/core/ops-status-view';
import type { OpsProperty } from '@/ops/core/records/property';

export default function PropertiesScreen() {
  const { role, logout } = useAuth();
  const { status, properties, propertyId, selectProperty, refresh } = useOps();
  const returnHome = useReturnToOpsHome();
  const leave = useLeaveOps();
  const opening = useSingleTask();
  const pull = usePull(refresh);

  // For staff the operations area is the whole app: without a property there is nothing to go back to.
  const isStuck = role === UserRole.STAFF && status !== 'ready';
  const isListed = properties.length > 0 && (status === 'choose' || status === 'ready');

  const open = (property: OpsProperty) =>
    opening.run(async () => {
      await selectProperty(property.propertyId);
      returnHome();
    });

  return (
    <OpsScreen
      title="Choose property"
      subtitle={`${properties.length} available`}
      showBack={!isStuck}
      // Without a property the home would lead straight back here.
      onBack={status === 'ready' ? undefined : leave}
      rightAction={
        isStuck && <Button title="Sign out" variant="secondary" size="sm" onPress={() => void logout()} />
      }
      {...pull}
    >
      {isListed ? (
        properties.map((property) => (
          <PropertyCard
            key={property.propertyId}
            property={property}
            isCurrent={status === 'ready' && property.propertyId === propertyId}
            onPress={() => open(property)}
          />
        ))
      ) : (
        <OpsStatusView />
      )}
    </OpsScreen>
  );
}

interface PropertyCardProps {
  property: OpsProperty;
  isCurrent: boolean;
  onPress: () => void;
}

function PropertyCard({ property, isCurrent, onPress }: PropertyCardProps) {
  const { name, city, role } = property;
  return (
    <Pressable
      role="button"
      aria-label={`Open ${name}`}
      onPress={onPress}
      style={({ pressed }) => [opsStyles.card, isCurrent && styles.current, pressed && styles.pressed]}
    >
      <Text style={opsStyles.title}>{name}</Text>
      {!!city && <Text style={opsStyles.caption}>{city}</Text>}
      <View style={opsStyles.wrap}>
        <Pill text={roleLabel(role)} tone="accent" />
        {isCurrent && <Pill text="Open now" tone="success" />}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  current: { borderColor: THEME.colors.accent },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
});
