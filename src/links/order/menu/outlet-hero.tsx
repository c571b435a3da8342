import { StyleSheet, Text, View } from 'react-native';
import { Pill } from '@/core/ui/cards/pill';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import type { QrMenu } from '../order-records';

/** The head of the menu: where the guest sits, and whether food can be had. */
export function OutletHero({ menu, placeLabel }: { menu: QrMenu; placeLabel: string }) {
  const { outlet, hotel } = menu;
  const place = [hotel.name, hotel.city].filter(Boolean).join(' · ');
  return (
    <View style={styles.hero}>
      <Text {...heading(1)} numberOfLines={2} style={styles.name}>
        {outlet.name}
      </Text>
      {!!place && (
        <Text numberOfLines={1} style={styles.place}>
          {place}
        </Text>
      )}
      <View style={styles.pills}>
        {outlet.isOpen ? <Pill text="Open now" tone="success" /> : <Pill text="Closed" tone="danger" />}
        <Pill text={placeLabel} tone="info" />
        {!!outlet.defaultPrepMinutes && <Pill text={`~${outlet.defaultPrepMinutes} min`} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { gap: 2 },
  name: THEME.typography.title,
  place: { ...THEME.typography.body, fontSize: 15, color: THEME.colors.textSecondary },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 6 },
});
