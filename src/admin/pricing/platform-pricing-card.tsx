import { StyleSheet, Text } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import { SubmitButton } from '@/core/form/submit-button';
import { useRecordForm } from '@/core/form/use-record-form';
import type { Reading } from '@/core/query/reading';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { refreshPlatformPricing } from '../admin-queries';
import { PercentFields } from './percent-fields';
import { pricingBody, toForm, validate, type PricingSettings } from './pricing-rules';
import { pricingService } from './pricing-service';

interface PlatformPricingCardProps {
  query: Reading<PricingSettings>;
  settings: PricingSettings;
}

/** What every hotel without values of its own is sold at. */
export function PlatformPricingCard({ query, settings }: PlatformPricingCardProps) {
  const form = useRecordForm(query, settings, ({ platform }) => toForm(platform), pricingBody, {
    refresh: refreshPlatformPricing,
    failed: (failure) => readableError(failure, 'Failed to save platform markup.'),
    onDone: () => showAlert('Saved', 'Platform markup updated. New searches and bookings use these values.'),
  });

  function save() {
    const issue = validate(form.entries, false);
    if (issue) showAlert('Check values', issue);
    else form.send(pricingService.savePlatform);
  }

  return (
    <Card title="Platform defaults — all hotels" style={styles.card}>
      <Text style={THEME.typography.body}>Used by every hotel without its own override.</Text>
      <Text style={styles.channel}>Direct guests (website & app)</Text>
      <PercentFields form={form} />
      <Text style={styles.channel}>Travel agents (B2B)</Text>
      <Text style={styles.agents}>
        Fixed: agents see and pay exactly the hotelier’s rate for the date, room and meal plan, plus GST. No
        platform markup or margin is added. On customer quotations agents add their own client markup.
      </Text>
      <SubmitButton form={form} title="Save platform defaults" onPress={save} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 0 },
  channel: { ...THEME.typography.bodyMedium, fontWeight: '700', marginTop: 12, marginBottom: 8 },
  agents: { ...THEME.typography.body, marginBottom: THEME.spacing.md },
});
