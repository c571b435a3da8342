import { Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';

interface ToggleProps {
  label: string;
  /** In place of the label, for a screen reader. */
  spokenLabel?: string;
  hint?: string | null;
  value: boolean;
  onChange: (value: boolean) => void;
  disabled?: boolean;
  /** For a switch that takes something away from somebody while it is on. */
  warns?: boolean;
}

export function Toggle({
  label,
  spokenLabel = label,
  hint,
  value,
  onChange,
  disabled = false,
  warns = false,
}: ToggleProps) {
  return (
    <View style={styles.row}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        disabled={disabled}
        onPress={() => onChange(!value)}
        style={styles.texts}
      >
        <Text style={opsStyles.title}>{label}</Text>
        {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
      </Pressable>
      <Switch
        accessibilityLabel={spokenLabel}
        value={value}
        onValueChange={onChange}
        disabled={disabled}
        trackColor={{ true: warns ? '#FDE68A' : '#99F6E4', false: THEME.colors.borderDark }}
        thumbColor={value ? (warns ? THEME.colors.warning : THEME.colors.accent) : THEME.colors.surface}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, marginBottom: 12 },
  texts: { flex: 1, minHeight: 48, justifyContent: 'center' },
});
