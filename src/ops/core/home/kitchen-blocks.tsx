import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { LoadedPart } from '@/core/query/loaded-part';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Card } from '@/core/ui/cards/card';
import { Figure, FigureRow } from '@/core/ui/cards/kpi';
import { THEME } from '@/core/ui/theme';
import { NoOutlet } from '../first-steps';
import { useOpenProperty } from '../ops-provider';
import { kitchenQuery, outletsQuery } from '../ops-queries';
import { ticketCounts } from './home-rules';
import { SectionLink } from './section-link';

export function KitchenOutlets() {
  const open = useOpenProperty();
  const isAllowed = canOpen(open.scope, 'kds');
  const outlets = useCurrentQuery({ ...outletsQuery(open), enabled: isAllowed });
  if (!isAllowed) return null;
  return (
    <LoadedPart query={outlets} height={480} failed="Could not load outlets">
      {(all) => {
        const active = all.filter(({ isActive }) => isActive);
        if (active.length === 0) return <NoOutlet />;
        return (
          <View style={styles.outlets}>
            {active.map(({ id, name }) => (
              <OutletTicketSummary key={id} outletId={id} name={name} />
            ))}
          </View>
        );
      }}
    </LoadedPart>
  );
}

function OutletTicketSummary({ outletId, name }: { outletId: string; name: string }) {
  const router = useRouter();
  const queue = useLiveQuery(kitchenQuery(useOpenProperty(), outletId), 10);
  const counts = queue.data && ticketCounts(queue.data);
  const openDisplay = () => router.navigate({ pathname: '/(ops)/kds', params: { outletId } });
  return (
    <Card
      title={name}
      right={<SectionLink title="Open KDS ›" onPress={openDisplay} />}
      edge={counts?.late ? 'danger' : undefined}
      style={styles.outlet}
    >
      <LoadedPart query={queue} height={50} failed="Could not load tickets">
        {() =>
          counts && (
            <FigureRow>
              <Figure label="New" value={counts.new} tone="info" />
              <Figure label="Preparing" value={counts.preparing} tone="warning" />
              <Figure label="Ready" value={counts.ready} tone="success" />
              <Figure label="Late" value={counts.late} tone={counts.late > 0 ? 'danger' : 'neutral'} />
            </FigureRow>
          )
        }
      </LoadedPart>
    </Card>
  );
}

const styles = StyleSheet.create({
  outlets: { gap: THEME.spacing.sm, marginBottom: THEME.spacing.lg },
  outlet: { gap: 4 },
});
