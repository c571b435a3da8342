import { useRouter, type Href } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { ModuleGrid, type ModuleTile } from '@/core/ui/cards/module-grid';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { heading } from '@/core/ui/screen/heading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { propertyQuery } from '@/properties/property-queries';
import { addressLine, contactEmail, contactPhone, statusTone } from '@/properties/property-rules';

export default function HotelierPropertyDetailScreen() {
  const { id } = useRouteTexts();
  const router = useRouter();
  const property = useCurrentQuery(propertyQuery(id));
  const hotel = property.data;
  const edit = () => router.navigate({ pathname: '/(hotelier)/properties/edit', params: { id } });

  return (
    <OpsScreen
      title={hotel?.name ?? 'Property Details'}
      subtitle={hotel && cityAndCountry(hotel)}
      rightAction={hotel && <Button title="✏️ Edit" variant="outline" size="sm" onPress={edit} />}
      notice={refreshFailure(property, 'Could not refresh this property')}
    >
      {id ? (
        <Loaded query={property} failed="" Failure={PropertyNotFound} quiet>
          {(loaded) => <PropertyOverview hotel={loaded} />}
        </Loaded>
      ) : (
        <PropertyNotFound onRetry={() => {}} />
      )}
    </OpsScreen>
  );
}

function PropertyNotFound({ onRetry }: { onRetry: () => unknown }) {
  return (
    <EmptyState
      title="Property Not Found"
      description="Failed to load property details or access denied."
      actionLabel="Retry"
      onAction={() => void onRetry()}
    />
  );
}

function PropertyOverview({ hotel }: { hotel: Hotel }) {
  const router = useRouter();
  const { id, coverImageUrl, imageUrls } = hotel;
  const params = { hotelId: id };
  const gallery: Href = { pathname: '/(hotelier)/properties/gallery', params };

  const shortcuts: ModuleTile[] = [
    {
      icon: '✏️',
      title: 'Edit Details',
      hint: 'Name, tax, policies, rules',
      href: { pathname: '/(hotelier)/properties/edit', params: { id } },
    },
    { icon: '🖼️', title: 'Photos & Gallery', hint: `${imageUrls.length} Images uploaded`, href: gallery },
    {
      icon: '🚪',
      title: 'Room Categories',
      hint: 'Add, edit rooms & beds',
      href: { pathname: '/(hotelier)/rooms', params },
    },
    {
      icon: '🏷️',
      title: 'Rate Plans',
      hint: 'Meal plans & pricing',
      href: { pathname: '/(hotelier)/rate-plans', params },
    },
    {
      icon: '📅',
      title: 'Inventory Matrix',
      hint: 'Calendar & bulk updates',
      href: { pathname: '/(hotelier)/inventory', params },
    },
    {
      icon: '📋',
      title: 'Reservations',
      hint: 'View hotel bookings',
      href: { pathname: '/(hotelier)/bookings', params },
    },
    {
      icon: '📊',
      title: 'Performance',
      hint: 'Revenue & ADR report',
      href: { pathname: '/(hotelier)/reports', params },
    },
  ];

  return (
    <>
      {coverImageUrl ? (
        <StoredPhoto key={coverImageUrl} url={coverImageUrl} style={styles.cover} />
      ) : (
        <View style={styles.noCover}>
          <Text style={THEME.typography.body}>No Cover Photo Set</Text>
          <Button
            title="Upload Cover Image"
            variant="secondary"
            size="sm"
            onPress={() => router.navigate(gallery)}
          />
        </View>
      )}
      <PropertyFacts hotel={hotel} />
      <Section title="Property Management">
        <ModuleGrid tiles={shortcuts} />
      </Section>
    </>
  );
}

function PropertyFacts({ hotel }: { hotel: Hotel }) {
  const email = contactEmail(hotel);
  const phone = contactPhone(hotel);
  return (
    <Card style={styles.facts}>
      <View style={styles.head}>
        <View style={styles.names}>
          <Text {...heading(2)} style={THEME.typography.h2}>
            {hotel.name}
          </Text>
          <Text style={styles.address}>{addressLine(hotel)}</Text>
        </View>
        <Badge label={hotel.status ?? ''} variant={statusTone(hotel.status)} />
      </View>
      {(hotel.status === 'inactive' || hotel.status === 'suspended') && (
        <Notice tone="warning" title="Not on sale. Please contact Talvor support." />
      )}
      <Divider />
      <FactRow label="Star Rating:" value={`⭐ ${orDash(hotel.starRating)} Stars`} />
      <FactRow label="Check-In Time:" value={hotel.checkInTime || '14:00'} />
      <FactRow label="Check-Out Time:" value={hotel.checkOutTime || '11:00'} />
      {!!email && <FactRow label="Contact Email:" value={email} whole />}
      {!!phone && <FactRow label="Contact Phone:" value={phone} />}
      {!!hotel.description && (
        <View style={styles.description}>
          <Text style={styles.label}>Property Description:</Text>
          <Text style={THEME.typography.body}>{hotel.description}</Text>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  cover: { aspectRatio: 16 / 9, marginBottom: 12, borderRadius: THEME.borderRadius.lg },
  noCover: {
    alignItems: 'center',
    gap: 12,
    marginBottom: 12,
    padding: THEME.spacing.lg,
    borderRadius: THEME.borderRadius.lg,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: THEME.colors.borderDark,
  },
  facts: { marginBottom: THEME.spacing.lg },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1, gap: 4 },
  address: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  description: { gap: 4 },
  label: { ...THEME.typography.body, color: THEME.colors.textSecondary },
});
