import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { OFFLINE_SOURCES } from '@/core/domain/bookings/offline-booking';
import { Card } from '@/core/ui/cards/card';
import { FormCard } from '@/core/ui/fields/form-card';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import type { OfflineFields } from './offline-fields';
import { TextAction } from './text-action';

const TITLE = 'Where did this booking come from?';

export function SourceCard({ form, startsClosed }: OfflineFields & { startsClosed: boolean }) {
  const { entries, text, choice } = form;
  const [isOpen, setIsOpen] = useState(!startsClosed);
  const source = OFFLINE_SOURCES.find(({ value }) => value === entries.source);

  if (!isOpen) {
    return (
      <Card>
        <View style={styles.closed}>
          <Text style={styles.text}>
            Source: <Text style={styles.source}>{source?.label}</Text>
          </Text>
          <TextAction
            title="Change"
            spokenLabel="Change where the booking came from"
            onPress={() => setIsOpen(true)}
          />
        </View>
      </Card>
    );
  }
  return (
    <FormCard title={TITLE}>
      <RadioChips label={TITLE} isTitled options={OFFLINE_SOURCES} {...choice('source')} />
      <Hint>{source?.hint}</Hint>
      {!!source?.detailLabel && (
        <TextField
          label={source.detailLabel}
          maxLength={120}
          autoCapitalize="words"
          {...text('sourceDetail')}
        />
      )}
      {(entries.source === 'ota' || entries.source === 'travel_agent') && (
        <TextField
          label="Their booking reference"
          maxLength={80}
          autoCapitalize="characters"
          autoCorrect={false}
          {...text('externalReference')}
        />
      )}
    </FormCard>
  );
}

const styles = StyleSheet.create({
  closed: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { ...THEME.typography.body, flex: 1 },
  source: { fontWeight: '700', color: THEME.colors.text },
});
