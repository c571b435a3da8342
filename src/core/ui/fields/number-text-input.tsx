import { useState, type Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { ungrouped } from '@/core/format/number-text';
import { THEME } from '../theme';

interface NumberTextInputProps extends Omit<TextInputProps, 'value' | 'onChangeText' | 'keyboardType'> {
  value: number | null | undefined;
  onValueChange: (value: number) => void;
  min?: number;
  max?: number;
  integer?: boolean;
  ref?: Ref<TextInput>;
}

export function NumberTextInput({
  value,
  onValueChange,
  min = 0,
  max = Number.MAX_SAFE_INTEGER,
  integer = true,
  onBlur,
  ...input
}: NumberTextInputProps) {
  const [text, setText] = useState(() => textOf(value));
  const [shownValue, setShownValue] = useState(value);

  if (!Object.is(value, shownValue)) {
    setShownValue(value);
    // A half-typed "1." or "007" stays as typed while it still means the same number.
    if (readNumber(text, integer) !== value) setText(textOf(value));
  }

  const edit = (typed: string) => {
    const kept = typed.replace(integer ? /[^0-9]/g : /[^0-9.,]/g, '');
    setText(kept);
    const number = readNumber(kept, integer);
    if (number !== null && number >= min) onValueChange(Math.min(number, max));
  };

  const settle = () => {
    const number = readNumber(text, integer) ?? (isFiniteNumber(value) ? value : min);
    const settled = Math.min(Math.max(number, min), max);
    setText(textOf(settled));
    if (settled !== value) onValueChange(settled);
  };

  return (
    <TextInput
      placeholderTextColor={THEME.colors.textLight}
      // What is typed replaces the old number instead of joining it.
      selectTextOnFocus
      {...input}
      value={text}
      onChangeText={edit}
      onBlur={(event) => {
        settle();
        onBlur?.(event);
      }}
      keyboardType={integer ? 'number-pad' : 'decimal-pad'}
    />
  );
}

const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value);

const textOf = (value: number | null | undefined) => (isFiniteNumber(value) ? String(value) : '');

function readNumber(text: string, integer: boolean): number | null {
  if (text.trim() === '') return null;
  const number = Number(ungrouped(text));
  if (!Number.isFinite(number)) return null;
  return integer ? Math.trunc(number) : number;
}
