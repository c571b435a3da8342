import { useRouter } from 'expo-router';
import { Text } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { label, shortDate } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useOpenProperty } from '../../core/ops-provider';
import type { GuestDetail } from '../../core/records/guest';
import { pastStayTone } from './guest-rules';

export function GuestStays({ stays }: Pick<GuestDetail, 'stays'>) {
  const router = useRouter();
  const mayOpen = canOpen(useOpenProperty().scope, 'stay');
  return (
    <Section title="Stays at this property">
      {stays.length === 0 && <Text style={opsStyles.line}>None yet.</Text>}
      {stays.map(({ id, arrivalDate, departureDate, status }) => (
        <RecordCard
          key={id}
          title={`${shortDate(arrivalDate)} → ${shortDate(departureDate)}`}
          right={<Pill text={label(status)} tone={pastStayTone(status)} />}
          onPress={
            mayOpen
              ? () => router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: id } })
              : undefined
          }
        />
      ))}
    </Section>
  );
}
