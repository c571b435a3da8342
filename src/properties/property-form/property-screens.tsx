import { useRouter } from 'expo-router';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiStatus } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { refused } from '@/core/domain/build-result';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { useRecordForm } from '@/core/form/use-record-form';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { LoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { editedPropertyQuery } from '../property-queries';
import { refreshHotels } from '../refresh-hotels';
import { PropertyForm } from './property-form';
import {
  keptDespiteRemoval,
  propertyEntries,
  propertyPayload,
  validate,
  type PropertyEntries,
} from './property-form-rules';
import { useNewProperty } from './use-new-property';
import { usePropertyPhotos } from './use-property-photos';

interface AreaProps {
  /** The administrator's own screen, with what only they may set. */
  isAdmin?: boolean;
}

/** Where the form leads: to the saved hotel, in whose place "back" doesn't return to the form. */
function useWayOut(isAdmin: boolean) {
  const router = useRouter();
  const area = isAdmin ? '/(admin)/hotels' : '/(hotelier)/properties';
  return {
    onCancel: () => backOrAreaHome(router),
    onSuccess: ({ id }: Hotel) => router.dismissTo(`${area}/${id}`),
  };
}

export function CreateProperty({ isAdmin = false }: AreaProps) {
  const { onSuccess, onCancel } = useWayOut(isAdmin);
  const form = useNewProperty(isAdmin, onSuccess);
  const titles = isAdmin
    ? { title: 'Add New Hotel', subtitle: 'Create property on behalf of hotelier' }
    : { title: 'Add New Property', subtitle: 'Submit your hotel for platform approval' };
  return (
    <PropertyForm
      {...titles}
      isAdmin={isAdmin}
      form={form}
      photos={form.photos}
      onCancel={() => form.leave(onCancel)}
      onSave={form.save}
    />
  );
}

export function EditProperty({ isAdmin = false }: AreaProps) {
  const { id } = useRouteTexts();
  const hotel = useCurrentQuery(editedPropertyQuery(id, isAdmin));
  if (!id) return <NotFound />;
  return (
    <View style={styles.screen}>
      <Loaded query={hotel} failed="Could not load this property" Failure={LoadFailure} afresh quiet>
        {(stored) => <StoredProperty query={hotel} hotel={stored} isAdmin={isAdmin} />}
      </Loaded>
    </View>
  );
}

interface StoredPropertyProps {
  query: Reading<Hotel>;
  hotel: Hotel;
  isAdmin: boolean;
}

function StoredProperty({ query, hotel, isAdmin }: StoredPropertyProps) {
  const { onSuccess, onCancel } = useWayOut(isAdmin);
  const photos = usePropertyPhotos(onSuccess);
  function bodyOf(entries: PropertyEntries, latest: Hotel) {
    const issue = validate(entries);
    if (issue) return refused(issue.message, issue.field);
    return { ok: true, value: propertyPayload(entries, { isAdmin, hotel: latest }) } as const;
  }
  const form = useRecordForm(query, hotel, propertyEntries, bodyOf, {
    refresh: refreshHotels,
    failed: 'Failed to save property',
    // "Cancel" means it.
    onFailed: (reason) => showAlert('Error', reason),
    onDone(reply?: Hotel | null, now?: Hotel) {
      const saved = { ...hotel, ...(reply ?? now) };
      photos.finish(hotel, { isNew: false, kept: keptDespiteRemoval(form.edited, saved) });
    },
  });
  return (
    <PropertyForm
      title="Edit Property"
      subtitle={hotel.name}
      notice={refreshFailure(query, 'Could not read this property again')}
      isAdmin={isAdmin}
      hotel={hotel}
      form={form}
      photos={photos}
      onCancel={onCancel}
      onSave={() => form.send((body) => hotelsService.update(hotel.id, body))}
    />
  );
}

function LoadFailure(props: ComponentProps<typeof LoadError>) {
  if ([403, 404].includes(apiStatus(props.error) ?? 0)) return <NotFound />;
  return (
    <OpsScreen title="Edit Property">
      <LoadError {...props} />
    </OpsScreen>
  );
}

function NotFound() {
  return (
    <OpsScreen title="Edit Property">
      <Notice tone="danger" title="Property not found or access denied." />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  // The spinner stands in the middle; what follows fills the screen.
  screen: { flex: 1, justifyContent: 'center' },
});
