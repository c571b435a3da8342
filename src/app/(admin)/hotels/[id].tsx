import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { refreshModeratedHotels } from '@/admin/admin-queries';
import { Decisions } from '@/admin/decisions';
import { moderatedHotelQuery } from '@/admin/hotels/hotel-queries';
import { moderationSteps, moderationTone, type ModerationStep } from '@/admin/hotels/moderation-rules';
import { RecordMissing } from '@/admin/record-missing';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Section } from '@/core/ui/cards/section';
import { heading } from '@/core/ui/screen/heading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { contactEmail, contactPhone } from '@/properties/property-rules';

export default function AdminHotelDetailScreen() {
  const { id = '' } = useRouteTexts();
  const router = useRouter();
  const query = useCurrentQuery(moderatedHotelQuery(id));
  const write = useRecordWrite(id, query, refreshModeratedHotels);
  useStayWhile(write.isSending);
  const hotel = query.data;

  const moderate = ({ name }: Hotel, { action, leadsTo, question, done, failed }: ModerationStep) =>
    write.run(() => hotelsService[action](id), {
      question: question(name),
      failed: (failure) => readableError(failure, failed),
      isDone: ({ status }) => status === leadsTo,
      onDone: () => showAlert(...done),
    });

  return (
    <OpsScreen
      title={hotel?.name ?? 'Hotel Detail'}
      subtitle={hotel && cityAndCountry(hotel)}
      rightAction={
        hotel && (
          <Button
            title="✏️ Edit"
            variant="outline"
            size="sm"
            onPress={() => router.navigate({ pathname: '/(admin)/hotels/edit', params: { id } })}
          />
        )
      }
      notice={
        <>
          <WriteNotice write={write} />
          {refreshFailure(query, 'Could not refresh this hotel')}
        </>
      }
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed="" Failure={HotelMissing} quiet>
        {(shown) => (
          <>
            <HotelFacts hotel={shown} />
            <Section title="Super Admin Authority">
              <Decisions
                explanation="Direct moderation controls for platform compliance & listing integrity."
                decisions={moderationSteps(shown)}
                write={write}
                onDecide={(step) => moderate(shown, step)}
              />
            </Section>
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function HotelMissing({ error, onRetry }: { error: unknown; onRetry: () => unknown }) {
  return (
    <RecordMissing
      title="Hotel Not Found"
      failed="Failed to load hotel properties."
      error={error}
      onRetry={onRetry}
    />
  );
}

function HotelFacts({ hotel }: { hotel: Hotel }) {
  const { name, status, address, addressLine1, starRating, ownerId, description, coverImageUrl } = hotel;
  return (
    <>
      {!!coverImageUrl && <StoredPhoto key={coverImageUrl} url={coverImageUrl} style={styles.cover} />}
      <Card style={styles.facts}>
        <View style={styles.head}>
          <View style={styles.names}>
            <Text {...heading(2)} style={THEME.typography.h2}>
              {name}
            </Text>
            <Text style={styles.muted}>{`${address || addressLine1}, ${cityAndCountry(hotel)}`}</Text>
          </View>
          <Badge label={status ?? ''} variant={moderationTone(status)} />
        </View>
        <Divider />
        <FactRow label="Star Rating:" value={`⭐ ${orDash(starRating)} Stars`} />
        <FactRow label="Owner ID:" value={ownerId || 'System Managed'} selectable />
        <FactRow label="Contact Email:" value={contactEmail(hotel) || 'N/A'} selectable />
        <FactRow label="Contact Phone:" value={contactPhone(hotel) || 'N/A'} selectable />
        <FactRow
          label="Check-In / Out:"
          value={`${hotel.checkInTime || '14:00'} / ${hotel.checkOutTime || '11:00'}`}
        />
        {!!description && (
          <View style={styles.description}>
            <Text style={styles.muted}>Description:</Text>
            <Text style={THEME.typography.body}>{description}</Text>
          </View>
        )}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  cover: { aspectRatio: 2.2, marginBottom: 12, borderRadius: THEME.borderRadius.lg },
  facts: { marginBottom: THEME.spacing.lg },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1, minWidth: 0, gap: 4 },
  muted: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  description: { gap: 4 },
});
