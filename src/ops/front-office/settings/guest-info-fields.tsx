import { StyleSheet, Text, TextInput, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import {
  GUEST_INFO_KEY_MAX,
  GUEST_INFO_VALUE_MAX,
  MAX_GUEST_INFO,
  type GuestInfoLine,
} from './property-settings-rules';

interface GuestInfoFieldsProps {
  lines: readonly GuestInfoLine[];
  mayEdit: boolean;
  isLocked: boolean;
  onChange: (lines: GuestInfoLine[]) => void;
}

/** What guests read in the app: a label and a value a line. */
export function GuestInfoFields({ lines, mayEdit, isLocked, onChange }: GuestInfoFieldsProps) {
  const change = (index: number, part: Partial<GuestInfoLine>) =>
    onChange(lines.map((line, at) => (at === index ? { ...line, ...part } : line)));
  const look = [opsStyles.input, isLocked && styles.readOnly];
  return (
    <View>
      <Text style={opsStyles.label}>Guest information</Text>
      <Text style={[opsStyles.caption, styles.caption]}>
        Wi-Fi, reception number, breakfast hours… Guests see these lines. Don’t put staff passwords here.
      </Text>
      {lines.map(({ key, value }, index) => (
        <View key={index} style={styles.line}>
          <TextInput
            aria-label={`Guest information ${index + 1} label`}
            placeholder="Label"
            placeholderTextColor={THEME.colors.textLight}
            maxLength={GUEST_INFO_KEY_MAX}
            editable={!isLocked}
            value={key}
            onChangeText={(text) => change(index, { key: text })}
            style={[look, styles.label]}
          />
          <TextInput
            aria-label={`Guest information ${index + 1} value`}
            placeholder="Value"
            placeholderTextColor={THEME.colors.textLight}
            maxLength={GUEST_INFO_VALUE_MAX}
            editable={!isLocked}
            value={value}
            onChangeText={(text) => change(index, { value: text })}
            style={[look, styles.value]}
          />
          {mayEdit && (
            <Button
              title="✕"
              accessibilityLabel={`Remove line ${index + 1}`}
              variant="secondary"
              size="sm"
              disabled={isLocked}
              style={styles.remove}
              onPress={() => onChange(lines.filter((_, at) => at !== index))}
            />
          )}
        </View>
      ))}
      {mayEdit && lines.length < MAX_GUEST_INFO && (
        <Button
          title="Add line"
          variant="secondary"
          size="sm"
          disabled={isLocked}
          style={styles.add}
          onPress={() => onChange([...lines, { key: '', value: '' }])}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { marginBottom: 8 },
  line: { flexDirection: 'row', gap: 6, marginBottom: 8 },
  label: { flex: 2, minWidth: 0, paddingHorizontal: 8 },
  // Room for the name and password of a Wi-Fi.
  value: { flex: 4, minWidth: 0, paddingHorizontal: 8 },
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
  remove: { width: 44, paddingHorizontal: 0 },
  add: { alignSelf: 'flex-start' },
});
