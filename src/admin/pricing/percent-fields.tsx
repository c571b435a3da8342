import { StyleSheet, Text, TextInput, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { percentText } from '@/core/format/number-text';
import { Field } from '@/core/ui/fields/field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { named } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import {
  EXAMPLE_RATE,
  exampleValue,
  inr,
  priceExample,
  type PricingForm,
  type PricingValues,
} from './pricing-rules';

interface PercentFieldsProps {
  form: Form<PricingForm, never>;
  /** What a field left blank follows. */
  platform?: PricingValues;
}

/** Both percentages, with what they do to a price directly below, where it stays in sight while typing. */
export function PercentFields({ form: { entries, edit, isLocked }, platform }: PercentFieldsProps) {
  const field = (name: keyof PricingForm, label: string) => (
    <PercentField
      label={label}
      value={entries[name]}
      onChange={(text) => edit({ [name]: text })}
      placeholder={platform && String(platform[name] ?? '')}
      editable={!isLocked}
    />
  );
  const value = (name: keyof PricingForm) => exampleValue(entries[name], platform?.[name]);
  return (
    <>
      <FieldRow>
        {field('publicMarkupPercent', 'Markup')}
        {field('publicMinMarginPercent', 'Minimum margin')}
      </FieldRow>
      <Example markup={value('publicMarkupPercent')} floor={value('publicMinMarginPercent')} />
    </>
  );
}

interface PercentFieldProps {
  label: string;
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  editable: boolean;
}

function PercentField({ label, value, onChange, placeholder, editable }: PercentFieldProps) {
  return (
    <Field label={label} flex>
      <View>
        <TextInput
          {...named(label)}
          keyboardType="decimal-pad"
          selectTextOnFocus
          placeholder={placeholder}
          placeholderTextColor={THEME.colors.textLight}
          editable={editable}
          value={value}
          onChangeText={(typed) => onChange(percentText(typed))}
          style={[opsStyles.input, styles.input, !editable && styles.locked]}
        />
        <View pointerEvents="none" style={styles.sign}>
          <Text style={THEME.typography.body}>%</Text>
        </View>
      </View>
    </Field>
  );
}

function Example({ markup, floor }: { markup: number; floor: number }) {
  const example = priceExample(markup, floor);
  if (!example) return null;
  const { price, idleMarkup, room } = example;
  return (
    <View aria-live="polite" style={styles.example}>
      <Text style={styles.price}>
        Hotel rate {inr(EXAMPLE_RATE)} → sells at <Text style={styles.strong}>{inr(price)}</Text> + GST
      </Text>
      {idleMarkup && (
        <Text style={styles.warning}>
          The minimum margin sets this price; markup below {idleMarkup}% has no effect.
        </Text>
      )}
      <Text style={THEME.typography.caption}>Room for platform-funded offers: {inr(room)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  input: { paddingRight: 36, fontSize: 18, fontWeight: '700' },
  locked: { backgroundColor: THEME.colors.surfaceSubtle },
  sign: { position: 'absolute', right: 14, top: 0, bottom: 0, justifyContent: 'center' },
  example: {
    gap: 2,
    marginBottom: 12,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  price: { ...THEME.typography.body, color: THEME.colors.text },
  strong: { fontWeight: '700' },
  warning: { fontSize: 13, lineHeight: 18, color: TONE_COLORS.warning.text },
});
