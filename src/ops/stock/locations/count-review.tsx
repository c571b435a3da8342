import { StyleSheet, Text, View } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import { money } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { qty } from '../quantity-rules';
import { SignedMoney } from '../signed-text';
import { estimatedDifference, type CountRow } from './count-rules';
import { LocationBand } from './location-band';
import type { CountFormState } from './use-count-form';

interface CountReviewProps {
  form: CountFormState;
  locationName: string;
  rows: readonly CountRow[];
  onPost: () => void;
  onClose: () => void;
}

/** The last look before the figures become the books. */
export function CountReview({ form, locationName, rows, onPost, onClose }: CountReviewProps) {
  const different = rows.filter(({ variance }) => variance !== 0);
  const difference = money(estimatedDifference(rows));
  return (
    <Sheet
      visible
      title="Post the stock take?"
      subtitle={`${rows.length} item(s) · estimated difference ${difference} at average cost`}
      onClose={onClose}
      footer={
        <>
          <SubmitButton form={form} title="Post" variant="accent" onPress={onPost} />
          <Button
            title="Keep counting"
            variant="secondary"
            disabled={form.submission.isBusy}
            onPress={onClose}
            style={styles.back}
          />
        </>
      }
    >
      <LocationBand name={locationName} />
      {different.length === 0 && <Notice tone="success" title="Every counted item matches the system." />}
      {different.map(({ item, system, counted, varianceValue }) => (
        <View key={item.id} style={styles.row}>
          <Text style={styles.figures}>
            <Text style={opsStyles.title}>{item.name}</Text>
            {`: ${qty(system)} → ${qty(counted, item.unit)}`}
          </Text>
          <SignedMoney value={varianceValue} />
        </View>
      ))}
      <View style={styles.note}>
        <TextField
          label="Note (optional)"
          multiline
          maxLength={1000}
          style={styles.text}
          {...form.text('notes')}
        />
      </View>
      <Hint>
        The counted figures become the balance at this location. The server books the difference at the cost
        when posted.
      </Hint>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 12,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  figures: { flex: 1, fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  note: { marginTop: 14 },
  text: { minHeight: 64, textAlignVertical: 'top' },
  back: { marginTop: 8 },
});
