import { useRouter } from 'expo-router';
import { StyleSheet, Text } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { dayAndTime, label, timeOfDay } from '@/core/format/display';
import { personName } from '@/core/format/words';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { TONE_COLORS } from '@/core/ui/tones';
import { SectionLink } from '../../core/home/section-link';
import { useOpenProperty } from '../../core/ops-provider';
import type { Stay } from '../../core/records/stay';
import { FORM_C_PORTAL, isOpenRequest, requestTone } from './stay-rules';

const SHOWN_REQUESTS = 8;

/** What the guest asked for through the stay link. */
export function GuestRequests({ stay: { guestRequests } }: { stay: Stay }) {
  const router = useRouter();
  const { scope } = useOpenProperty();
  if (guestRequests.length === 0) return null;
  const open = guestRequests.filter(isOpenRequest).length;
  return (
    <Section
      title={`Guest requests${open > 0 ? ` (${open} open)` : ''}`}
      right={
        canOpen(scope, 'tasks') && (
          <SectionLink title="Tasks ›" onPress={() => router.navigate('/(ops)/tasks?tab=open')} />
        )
      }
    >
      {guestRequests.slice(0, SHOWN_REQUESTS).map((request) => (
        <RecordCard
          key={request.id}
          title={request.title}
          right={<Pill text={label(request.status)} tone={requestTone(request)} />}
        >
          {!!request.message && <Text style={opsStyles.line}>{`“${request.message}”`}</Text>}
          <Text style={opsStyles.caption}>
            {dayAndTime(request.createdAt) +
              (request.completedAt ? ` · done ${timeOfDay(request.completedAt)}` : '')}
          </Text>
        </RecordCard>
      ))}
    </Section>
  );
}

/** The guest's profile. */
export function GuestBlock({ stay: { guestProfile: guest } }: { stay: Stay }) {
  if (!guest) return null;
  const facts = [
    guest.phone,
    guest.email,
    guest.nationality && `Nationality ${guest.nationality}`,
    guest.idNumber && `${label(guest.idType)} ${guest.idNumber}`,
  ].filter(Boolean);
  return (
    <Section title="Guest">
      <Card style={styles.facts}>
        <Text selectable style={[opsStyles.title, styles.fact]}>
          {`${personName(guest)}${guest.isVip ? ' · VIP' : ''}`}
        </Text>
        {facts.map((fact) => (
          <Text key={fact} selectable style={[opsStyles.line, styles.fact]}>
            {fact}
          </Text>
        ))}
        {guest.requiresFormC && (
          <Text style={[opsStyles.line, styles.formC]}>
            {`Foreign national: file Form C on ${FORM_C_PORTAL} within 24 hours of arrival.`}
          </Text>
        )}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  facts: { gap: 4 },
  fact: { marginTop: 0 },
  formC: { color: TONE_COLORS.warning.text },
});
