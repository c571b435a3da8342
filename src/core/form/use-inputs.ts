import { useState } from 'react';
import type { TextInput } from 'react-native';

/** The text fields of a form, so that it can lead to the one that is to blame. */
export function useInputs() {
  const [inputs] = useState(() => new Map<string, TextInput | null>());
  return {
    ref: (name: string) => (input: TextInput | null) => void inputs.set(name, input),
    focus: (name: string | undefined) => inputs.get(name ?? '')?.focus(),
  };
}
