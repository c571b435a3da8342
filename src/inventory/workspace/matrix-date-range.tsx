import { useState } from 'react';
import { Button } from '@/core/ui/button';
import { DateField } from '@/core/ui/fields/date-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormError } from '@/core/ui/fields/form-error';
import { Section } from '@/core/ui/cards/section';
import { defaultMatrixRange, matrixRangeError, withMatrixStart } from '../matrix-range-rules';

export function useMatrixDateRange(start: string) {
  const [range, setRange] = useState(() => defaultMatrixRange(start));
  const error = matrixRangeError(range.startDate, range.endDate);
  return {
    ...range,
    error,
    valid: error === null,
    setStartDate: (startDate: string) => setRange((current) => withMatrixStart(current, startDate)),
    setEndDate: (endDate: string) => setRange((current) => ({ ...current, endDate })),
  };
}

interface MatrixDateRangeProps {
  startDate: string;
  endDate: string;
  onStartDateChange: (date: string) => void;
  onEndDateChange: (date: string) => void;
  onLoad: () => void;
  error?: string | null;
  loading?: boolean;
}

export function MatrixDateRange({
  startDate,
  endDate,
  onStartDateChange,
  onEndDateChange,
  onLoad,
  error,
  loading = false,
}: MatrixDateRangeProps) {
  return (
    <Section title="Matrix Date Range" style={{ marginBottom: 0 }}>
      <FieldRow>
        <DateField flex label="Start Date" value={startDate} onChange={onStartDateChange} />
        <DateField flex label="End Date" value={endDate} minimumDate={startDate} onChange={onEndDateChange} />
      </FieldRow>
      <FormError>{error}</FormError>
      <Button
        title={loading ? 'Loading…' : 'Load Calendar Matrix'}
        variant="secondary"
        disabled={!!error || loading}
        onPress={onLoad}
      />
    </Section>
  );
}
