import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TaxInfo } from '@/core/domain/bookings/booking';
import { Chip } from '@/core/ui/fields/chip';
import { Field } from '@/core/ui/fields/field';
import { TextField } from '@/core/ui/fields/text-field';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';
import { readTaxRate } from './tax-info-rules';

const REGIMES = [
  { value: 'gst', label: 'GST' },
  { value: 'vat', label: 'VAT' },
] as const;

export function TaxTab({ entries: { taxInfo }, edit, isLocked }: FormFields) {
  const change = (part: Partial<TaxInfo>) => edit({ taxInfo: { ...taxInfo, ...part } });
  const editable = !isLocked;
  const code = { editable, autoCapitalize: 'characters', autoCorrect: false } as const;

  return (
    <FormSection
      title="Tax Configuration & B2B GST Compliance"
      subtitle="Required for automated GST / VAT invoice generation"
    >
      <TextField
        label="Legal Business Entity Name"
        placeholder="e.g. Grand Talvor Hospitality Pvt Ltd"
        value={taxInfo.legalName}
        onChangeText={(legalName) => change({ legalName })}
        editable={editable}
        autoCapitalize="words"
      />
      <Field label="Tax Regime">
        <View style={styles.regimes}>
          {REGIMES.map(({ value, label }) => (
            <Chip
              key={value}
              label={label}
              active={taxInfo.taxType === value}
              disabled={isLocked}
              onPress={() => change({ taxType: value })}
            />
          ))}
        </View>
      </Field>
      <TaxRateField
        rate={taxInfo.taxPercent}
        onChange={(taxPercent) => change({ taxPercent })}
        editable={editable}
      />
      {taxInfo.taxType === 'gst' && (
        <>
          <TextField
            label="Hotel GSTIN (15 chars)"
            placeholder="27AAAAA0000A1Z5"
            maxLength={15}
            value={taxInfo.gstin}
            onChangeText={(gstin) => change({ gstin: gstin.toUpperCase() })}
            {...code}
          />
          <TextField
            label="PAN Number (10 chars)"
            placeholder="AAAAA0000A"
            maxLength={10}
            value={taxInfo.pan}
            onChangeText={(pan) => change({ pan: pan.toUpperCase() })}
            {...code}
          />
        </>
      )}
      {taxInfo.taxType === 'vat' && (
        <TextField
          label="International Tax ID / VAT Number"
          placeholder="e.g. GB123456789"
          value={taxInfo.taxId}
          onChangeText={(taxId) => change({ taxId })}
          {...code}
        />
      )}
      <TextField
        label="SAC Code"
        placeholder="996311"
        value={taxInfo.sacCode}
        onChangeText={(sacCode) => change({ sacCode })}
        {...code}
      />
      <TextField
        label="State Code"
        placeholder="e.g. 27"
        value={taxInfo.stateCode}
        onChangeText={(stateCode) => change({ stateCode })}
        {...code}
      />
    </FormSection>
  );
}

interface TaxRateFieldProps {
  rate: number | null;
  onChange: (rate: number | null) => void;
  editable: boolean;
}

function TaxRateField({ rate, onChange, editable }: TaxRateFieldProps) {
  const [typed, setTyped] = useState('');
  const isTyped = readTaxRate(typed)?.rate === rate;
  return (
    <TextField
      label="Stay Tax Rate (%)"
      placeholder="Auto (5% / 18%)"
      keyboardType="decimal-pad"
      value={isTyped ? typed : String(rate ?? '')}
      onChangeText={(text) => {
        const read = readTaxRate(text);
        if (!read) return;
        setTyped(read.text);
        onChange(read.rate);
      }}
      editable={editable}
    />
  );
}

const styles = StyleSheet.create({
  regimes: { flexDirection: 'row', gap: 8 },
});
