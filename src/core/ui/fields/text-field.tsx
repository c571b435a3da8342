import { useId, useState, type ReactNode, type Ref } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  useWindowDimensions,
  View,
  type TextInputProps,
} from 'react-native';
import { asTyped } from '@/core/form/typing';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { FieldFrame } from './field-frame';

interface TextFieldProps extends TextInputProps {
  label: string;
  /** What is wrong with the value; takes the hint's place. */
  error?: string | null;
  hint?: string | null;
  /** Hides the text, with a button that shows it. */
  password?: boolean;
  /** At the right end of the label's line. */
  labelRight?: ReactNode;
  /** Shares a row of fields with its neighbours. */
  flex?: boolean;
  ref?: Ref<TextInput>;
}

export function TextField({
  label,
  error,
  hint,
  password = false,
  labelRight,
  flex,
  style,
  ...input
}: TextFieldProps) {
  const labelId = useId();
  const ownName = input['aria-label'];
  const { fontScale } = useWindowDimensions();
  const toggleWidth = 24 + 40 * fontScale;
  const [revealed, setRevealed] = useState(false);
  // Only the browser knows these two.
  const browserState = { 'aria-invalid': !!error, 'aria-required': label.endsWith('*') };

  return (
    <FieldFrame label={label} labelId={labelId} labelRight={labelRight} error={error} hint={hint} flex={flex}>
      <View>
        <TextInput
          aria-labelledby={ownName ? undefined : labelId}
          accessibilityHint={[ownName, error || hint].filter(Boolean).join('. ') || undefined}
          placeholderTextColor={THEME.colors.textLight}
          {...(password && { autoCapitalize: 'none', autoCorrect: false, secureTextEntry: !revealed })}
          {...browserState}
          {...input}
          onChangeText={input.onChangeText && asTyped(input.onChangeText)}
          style={[
            opsStyles.input,
            password && { paddingRight: toggleWidth },
            input.editable === false && styles.readOnly,
            !!error && styles.invalid,
            style,
          ]}
        />
        {password && (
          <Pressable
            role="button"
            aria-label={revealed ? 'Hide password' : 'Show password'}
            onPress={() => setRevealed(!revealed)}
            style={[styles.toggle, { width: toggleWidth }]}
          >
            <Text style={styles.toggleText}>{revealed ? 'Hide' : 'Show'}</Text>
          </Pressable>
        )}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
  invalid: { borderColor: THEME.colors.danger },
  toggle: {
    position: 'absolute',
    right: 0,
    top: 0,
    bottom: 0,
    alignItems: 'flex-end',
    paddingRight: 12,
    justifyContent: 'center',
  },
  toggleText: { fontSize: 13, fontWeight: '700', color: THEME.colors.accentHover },
});
