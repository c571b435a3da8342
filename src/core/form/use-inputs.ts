import { useState } from 'react';
import type { TextInput } from 'react-native';

/** Makes the `ref` of the field that goes by this name. */
export type FieldRef = (name: string) => (input: TextInput | null) => void;

/** The text fields of a form, so that it can lead to the one that is to blame. */
export function useInputs() {
  const [inputs] = useState(() => new Map<string, TextInput | null>());
  return {
    ref: ((name) => (input) => void inputs.set(name, input)) as FieldRef,
    focus: (name: string | undefined) => inputs.get(name ?? '')?.focus(),
  };
}
