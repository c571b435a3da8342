/*
 * Draws a row of tabs for picking one of the roles in SIGNUP_ROLES. It keeps no choice of its own:
 * the parent passes the chosen role in, a press only reports the pressed role through onChange,
 * and the highlight moves once the parent renders again with the new role.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import { THEME } from '@/core/ui/theme';
import { SIGNUP_ROLES, type SignupRole } from './registration-rules';

/**
 * The Record type makes the compiler demand a label for each SignupRole, so a role added to that
 * type cannot end up as a tab without text.
 */
const NAMES: Record<SignupRole, string> = {
  [UserRole.GUEST]: 'Guest',
  [UserRole.TRAVEL_AGENT]: 'Travel Agent',
  [UserRole.HOTELIER]: 'Hotelier',
};

interface AccountTypeTabsProps {
  role: SignupRole;
  /**
   * Also called when the tab already chosen is pressed, so the handler must bear a repeat of the
   * current role.
   */
  onChange: (role: SignupRole) => void;
  disabled: boolean;
}

export function AccountTypeTabs({ role, onChange, disabled }: AccountTypeTabsProps) {
  return (
    <View style={styles.block}>
      <Text style={styles.label}>Select Account Type</Text>
      <View role="tablist" aria-label="Select Account Type" style={styles.track}>
        {SIGNUP_ROLES.map((one) => (
          <Pressable
            key={one}
            role="tab"
            aria-selected={one === role}
            disabled={disabled}
            onPress={() => onChange(one)}
            style={({ pressed }) => [styles.tab, one === role && styles.raised, pressed && styles.pressed]}
          >
            <Text style={[styles.name, one === role && styles.chosen]}>{NAMES[one]}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: THEME.spacing.sm, marginBottom: THEME.spacing.md },
  label: { fontSize: 13, fontWeight: '600', color: THEME.colors.text },
  track: {
    flexDirection: 'row',
    gap: 4,
    padding: 4,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.border,
  },
  tab: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.sm,
  },
  pressed: { opacity: 0.6 },
  raised: { backgroundColor: THEME.colors.surface, ...THEME.shadows.card },
  name: { fontSize: 14, fontWeight: '600', color: THEME.typography.body.color, textAlign: 'center' },
  chosen: { color: THEME.colors.primary },
});
