import { Pressable, StyleSheet, Text, View } from 'react-native';
import { shortDate } from '@/core/format/display';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { fullName, guestInitials, spendText, type GuestDirectoryEntry } from './guest-rules';

export function GuestCard({ guest, onPress }: { guest: GuestDirectoryEntry; onPress: () => void }) {
  const { email, phone, nationality, visits, lastStay } = guest;
  const contact = [email, phone, nationality].filter(Boolean).join(' · ');
  return (
    <Pressable
      role="button"
      aria-label={fullName(guest) || email || 'Guest'}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.initials}>
        <Text style={styles.letters}>{guestInitials(guest)}</Text>
      </View>
      <View style={styles.body}>
        <View style={styles.row}>
          <Text numberOfLines={2} style={[opsStyles.title, styles.fill]}>
            {fullName(guest) || email || 'Guest'}
          </Text>
          {visits.length > 1 && <Pill text={`${visits.length}× stays`} tone="success" />}
        </View>
        <Text style={styles.contact}>{contact || 'No contact details'}</Text>
        <View style={[styles.row, styles.foot]}>
          <Text style={styles.figure}>{visits.length} booking(s)</Text>
          <Text style={[styles.figure, styles.spend]}>{spendText(guest)}</Text>
          <Text style={styles.figure}>Last {shortDate(lastStay)}</Text>
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    flexDirection: 'row',
    gap: 12,
    padding: THEME.spacing.md,
    marginBottom: THEME.spacing.sm,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  initials: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  letters: { fontSize: 15, fontWeight: '700', color: THEME.colors.accentHover },
  body: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  // A long word breaks instead of pushing the pill out.
  fill: { flex: 1, minWidth: 0 },
  contact: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2 },
  foot: { flexWrap: 'wrap', justifyContent: 'space-between', marginTop: 8 },
  figure: { fontSize: 13, lineHeight: 18, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
  spend: { fontWeight: '700' },
});
