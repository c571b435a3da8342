import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { Outlet } from '../../core/records/menu';
import { outletFacts } from './menu-rules';
import { outletStations } from './outlet-rules';

export function OutletCard({ outlet, onEdit }: { outlet: Outlet; onEdit?: () => void }) {
  const { name, isActive, deliversToRooms, acceptsGuestOrders } = outlet;
  return (
    <Card
      title={name}
      right={onEdit && <Button title="Edit outlet" variant="secondary" size="sm" onPress={onEdit} />}
      style={styles.card}
    >
      <View>
        <Text style={styles.line}>{outletFacts(outlet)}</Text>
        <Text style={styles.line}>{`Stations: ${outletStations(outlet).join(', ')}`}</Text>
      </View>
      {(!isActive || deliversToRooms || acceptsGuestOrders) && (
        <View style={[opsStyles.wrap, styles.pills]}>
          {!isActive && <Pill text="Inactive" tone="danger" />}
          {deliversToRooms && <Pill text="Room delivery" tone="info" />}
          {acceptsGuestOrders && <Pill text="Guest app orders" tone="success" />}
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, marginBottom: THEME.spacing.md },
  line: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
  pills: { marginTop: 0 },
});
