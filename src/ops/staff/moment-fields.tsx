import type { ComponentProps } from 'react';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';

type Entry = Pick<ComponentProps<typeof TextField>, 'value' | 'onChangeText' | 'editable'>;

interface MomentFieldsProps {
  /** "From" makes "From date" and "From time". */
  name: string;
  date: Entry;
  time: Entry;
}

/** A date and a time, to be typed side by side as `parseLocalDateTime` reads them. */
export function MomentFields({ name, date, time }: MomentFieldsProps) {
  return (
    <FieldRow>
      <DateTextField flex label={`${name} date`} {...date} />
      <TextField
        label="Time"
        aria-label={`${name} time`}
        flex
        placeholder="HH:MM"
        maxLength={5}
        autoCorrect={false}
        {...time}
      />
    </FieldRow>
  );
}
