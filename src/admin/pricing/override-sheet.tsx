import { StyleSheet, Text } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { holds } from '@/core/form/use-entries';
import { useRecordForm } from '@/core/form/use-record-form';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { refreshPlatformPricing } from '../admin-queries';
import { PercentFields } from './percent-fields';
import {
  pricingBody,
  toForm,
  toValues,
  validate,
  type HotelPricingEntry,
  type PricingSettings,
} from './pricing-rules';
import { pricingService } from './pricing-service';

interface OverrideSheetProps {
  query: Reading<PricingSettings>;
  hotels: HotelPricingEntry[];
  onClose: () => void;
  onSaved: () => void;
}

/** Gives one hotel, or several at once, a price rule of their own. */
export function OverrideSheet({ query, hotels, onClose, onSaved }: OverrideSheetProps) {
  const title = hotels.length === 1 ? hotels[0]?.hotelName : `${hotels.length} hotels`;
  return (
    <Sheet
      visible
      hasCross
      title={`Override: ${title}`}
      subtitle="Leave a field blank to follow the platform value shown in grey."
      onClose={onClose}
    >
      <Loaded query={query} failed="Could not load the current values" afresh>
        {(settings) => (
          <OverrideForm
            query={query}
            settings={settings}
            hotelIds={hotels.map(({ hotelId }) => hotelId)}
            onClose={onClose}
            onSaved={onSaved}
          />
        )}
      </Loaded>
    </Sheet>
  );
}

interface OverrideFormProps extends Omit<OverrideSheetProps, 'hotels'> {
  settings: PricingSettings;
  hotelIds: string[];
}

function OverrideForm({ query, settings, hotelIds, onClose, onSaved }: OverrideFormProps) {
  const storedForm = ({ hotels }: PricingSettings, id: string | undefined) =>
    toForm(hotels.find(({ hotelId }) => hotelId === id)?.override);
  // Several hotels share no values to begin with.
  const startForm = (now: PricingSettings) =>
    hotelIds.length === 1 ? storedForm(now, hotelIds[0]) : toForm();

  const form = useRecordForm(query, settings, startForm, pricingBody, {
    refresh: refreshPlatformPricing,
    failed: (failure) => readableError(failure, 'Failed to save override.'),
    isDone: isSaved,
    onDone() {
      onSaved();
      const { length } = hotelIds;
      showAlert('Saved', length > 1 ? `Override saved for ${length} hotels.` : 'Hotel override saved.');
    },
  });

  const { isBusy, isOutdated } = form.submission;

  function isSaved(now: PricingSettings): boolean {
    const wanted = toValues({ ...startForm(now), ...form.edited });
    return hotelIds.every((id) => holds(toValues(storedForm(now, id)), wanted));
  }
  function save() {
    const issue = validate(form.entries, true);
    if (issue) showAlert('Check values', issue);
    else form.send((values) => pricingService.saveOverride(hotelIds, values));
  }

  return (
    <>
      <Text style={styles.channel}>Direct guests</Text>
      <PercentFields form={form} platform={settings.platform} />
      <Text style={styles.agents}>
        <Text style={styles.strong}>Travel agents</Text>
        {'\n'}Always the hotelier rate + GST (not configurable).
      </Text>
      <SubmitButton form={form} title="Save override" onPress={save} />
      <Button
        title="Cancel"
        variant="secondary"
        disabled={isBusy && !isOutdated}
        onPress={() => closeIfFree(onClose)}
        style={styles.cancel}
      />
    </>
  );
}

const styles = StyleSheet.create({
  channel: { ...THEME.typography.bodyMedium, fontWeight: '700', marginBottom: 8 },
  agents: { ...THEME.typography.body, marginBottom: THEME.spacing.md },
  strong: { fontWeight: '700', color: THEME.colors.text },
  cancel: { marginTop: THEME.spacing.sm },
});
