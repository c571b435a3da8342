import type { ComponentProps } from 'react';
import { INPUT } from './input-kinds';
import { TextField } from './text-field';

/** A date that is typed, which is quicker than a calendar for those who know it. */
export function DateTextField({ onChangeText, ...field }: ComponentProps<typeof TextField>) {
  return <TextField {...INPUT.date} {...field} onChangeText={(typed) => onChangeText?.(typed.trim())} />;
}
