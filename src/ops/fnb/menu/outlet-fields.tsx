import { View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { label } from '@/core/format/display';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { OUTLET_TYPES, type OutletForm } from './outlet-rules';

const TYPES = OUTLET_TYPES.map((value) => ({ value, label: label(value) }));
const PERCENT = { flex: true, keyboardType: 'decimal-pad', maxLength: 5 } as const;
const HOUR = { flex: true, keyboardType: 'numbers-and-punctuation', maxLength: 5 } as const;

interface OutletFieldsProps {
  form: Form<OutletForm, never>;
  isNew?: boolean;
}

export function OutletFields({ form, isNew = false }: OutletFieldsProps) {
  const { edit, text, choice } = form;
  return (
    <View style={opsStyles.fields}>
      <TextField
        label="Name"
        placeholder="e.g. Rooftop Restaurant"
        maxLength={100}
        autoCapitalize="words"
        {...text('name')}
      />
      <RadioChips label="Type" options={TYPES} {...choice('type')} />
      <FieldRow>
        <TextField label="GST %" {...PERCENT} {...text('taxPercent')} />
        <TextField label="Service charge %" {...PERCENT} {...text('serviceChargePercent')} />
      </FieldRow>
      <TextField
        label="Default prep time (min)"
        keyboardType="number-pad"
        maxLength={3}
        {...text('defaultPrepMinutes')}
        onChangeText={(typed) => edit({ defaultPrepMinutes: typed.replace(/\D/g, '') })}
      />
      <FieldRow>
        <TextField label="Opens (HH:MM)" placeholder="07:00" {...HOUR} {...text('openingTime')} />
        <TextField label="Closes (HH:MM)" placeholder="23:00" {...HOUR} {...text('closingTime')} />
      </FieldRow>
      <Hint>Leave both empty to take orders all day. Guest app orders are refused outside these hours.</Hint>
      <TextField
        label="Kitchen stations"
        hint="Comma separated. Each station gets its own KOT and kitchen display."
        placeholder="kitchen, bar, tandoor"
        autoCapitalize="none"
        {...text('stations')}
      />
      <Toggle label="Delivers to rooms" {...choice('deliversToRooms')} />
      <Toggle
        label="Takes guest app orders"
        hint={`Orders from a stay link also need “Delivers to rooms”, and a payment QR or UPI ID${isNew ? ', set afterwards under “Edit outlet”' : ''}.`}
        {...choice('acceptsGuestOrders')}
      />
      {!isNew && <Toggle label="Active" hint="An inactive outlet takes no orders." {...choice('isActive')} />}
    </View>
  );
}
