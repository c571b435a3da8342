import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Form } from '@/core/form/use-write-form';
import { Card } from '@/core/ui/cards/card';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { THEME } from '@/core/ui/theme';
import type { RoomForm } from './room-form-rules';
import { RoomOccupancyDefaults } from './room-occupancy-defaults';

const NEW = {
  roomType: 'Room Category Name *',
  roomCode: 'Room Code (Identifier) *',
  maxOccupancy: 'Max Total *',
  maxAdults: 'Max Adults *',
  totalRooms: 'Total Room Inventory *',
  pricing: 'Pricing & Extras',
  basePrice: 'Base Price / Night *',
  extraBedHint: 'Allow guest to request rollaway bed',
  extraBedPrice: 'Extra Bed Surcharge / Night',
};

const STORED: typeof NEW = {
  roomType: 'Room Category Name',
  roomCode: 'Room Code',
  maxOccupancy: 'Max Total',
  maxAdults: 'Max Adults',
  totalRooms: 'Total Room Count',
  pricing: 'Pricing & Status',
  basePrice: 'Base Rate / Night',
  extraBedHint: 'Rollaway bed on guest request',
  extraBedPrice: 'Extra Bed Price',
};

const PLACEHOLDERS = {
  roomType: 'e.g. Deluxe Ocean Suite',
  roomCode: 'e.g. DLX-OCN',
  bedType: 'e.g. 1 King Bed or 2 Twin Beds',
  description: 'Balcony view, marble bathroom, premium linens...',
};

const WHOLE = { keyboardType: 'number-pad', selectTextOnFocus: true, flex: true } as const;
const CAPITALS = { autoCapitalize: 'characters', autoCorrect: false } as const;

interface RoomFieldsProps {
  form: Form<RoomForm, never>;
  hotelId: string | undefined;
  isNew?: boolean;
}

/** The cards of a room category's form. */
export function RoomFields({ form, hotelId = '', isNew = false }: RoomFieldsProps) {
  const { entries, edit, text, choice, isLocked } = form;
  const labels = isNew ? NEW : STORED;
  const placeholders: Partial<typeof PLACEHOLDERS> = isNew ? PLACEHOLDERS : {};
  return (
    <>
      <FieldCard title="Basic Information">
        <TextField
          label={labels.roomType}
          placeholder={placeholders.roomType}
          autoCapitalize="words"
          {...text('roomType')}
        />
        <TextField
          label={labels.roomCode}
          placeholder={placeholders.roomCode}
          {...CAPITALS}
          {...text('roomCode')}
        />
        <TextField label="Bed Configuration" placeholder={placeholders.bedType} {...text('bedType')} />
        <TextField
          label="Description"
          placeholder={placeholders.description}
          multiline
          numberOfLines={3}
          style={styles.description}
          {...text('description')}
        />
      </FieldCard>
      <FieldCard title="Occupancy Specifications">
        <FieldRow>
          <TextField label={labels.maxOccupancy} {...WHOLE} {...text('maxOccupancy')} />
          <TextField label={labels.maxAdults} {...WHOLE} {...text('maxAdults')} />
        </FieldRow>
        <FieldRow>
          <TextField label="Max Children" {...WHOLE} {...text('maxChildren')} />
          <TextField label={labels.totalRooms} {...WHOLE} {...text('totalRooms')} />
        </FieldRow>
      </FieldCard>
      <FieldCard title={labels.pricing}>
        <FieldRow>
          <TextField
            label={labels.basePrice}
            keyboardType="decimal-pad"
            selectTextOnFocus
            flex
            {...text('basePrice')}
          />
          <TextField label="Currency" flex {...CAPITALS} {...text('currency')} />
        </FieldRow>
        {!isNew && (
          <>
            <Hint>Rate plans keep their own prices when this one changes.</Hint>
            <Toggle
              label="Active Status"
              hint="Visible and bookable across channels"
              value={entries.status === 'active'}
              onChange={(isActive) => edit({ status: isActive ? 'active' : 'inactive' })}
              disabled={isLocked}
            />
          </>
        )}
        <Toggle label="Extra Bed Available" hint={labels.extraBedHint} {...choice('extraBedAvailable')} />
        <Toggle
          label="Children Allowed"
          hint="Switch off for an adults-only room"
          {...choice('childrenAllowed')}
        />
        {entries.extraBedAvailable && (
          <TextField label={labels.extraBedPrice} keyboardType="decimal-pad" {...text('extraBedPrice')} />
        )}
        <RoomOccupancyDefaults form={form} hotelId={hotelId} />
      </FieldCard>
    </>
  );
}

function FieldCard({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Card title={title} style={styles.card}>
      <View style={styles.fields}>{children}</View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  // The last field brings a distance of its own.
  fields: { marginBottom: -12 },
  description: { minHeight: 84, textAlignVertical: 'top' },
});
