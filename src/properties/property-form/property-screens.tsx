import { useRouter } from 'expo-router';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { apiStatus } from '@/core/format/api-error';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { LoadError } from '@/core/ui/screen/load-error';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { editedPropertyQuery } from '../property-queries';
import { PropertyForm } from './property-form';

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
    onSuccess: ({ id }: Hotel) => router.replace(`${area}/${id}`),
  };
}

export function CreateProperty({ isAdmin = false }: AreaProps) {
  const wayOut = useWayOut(isAdmin);
  const titles = isAdmin
    ? { title: 'Add New Hotel', subtitle: 'Create property on behalf of hotelier' }
    : { title: 'Add New Property', subtitle: 'Submit your hotel for platform approval' };
  return <PropertyForm {...titles} isAdmin={isAdmin} mode="create" {...wayOut} />;
}

export function EditProperty({ isAdmin = false }: AreaProps) {
  const { id } = useRouteTexts();
  const wayOut = useWayOut(isAdmin);
  const hotel = useCurrentQuery(editedPropertyQuery(id, isAdmin));
  if (!id) return <NotFound />;
  return (
    <View style={styles.screen}>
      <Loaded query={hotel} failed="Could not load this property" Failure={LoadFailure} afresh quiet>
        {(initialHotel) => (
          <PropertyForm
            title="Edit Property"
            subtitle={initialHotel.name}
            notice={refreshFailure(hotel, 'Could not read this property again')}
            isAdmin={isAdmin}
            mode="edit"
            initialHotel={initialHotel}
            {...wayOut}
          />
        )}
      </Loaded>
    </View>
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
