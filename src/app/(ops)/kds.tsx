import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { label } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsList } from '@/core/ui/screen/ops-list';
import { SideBySide } from '@/core/ui/screen/side-by-side';
import { useJustChanged } from '@/core/write/use-just-changed';
import { WriteNotice } from '@/core/write/write-notice';
import { NoOutlet } from '@/ops/core/first-steps';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { kitchenQuery, outletsQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import type { KdsTicket } from '@/ops/core/records/orders';
import type { TicketAction } from '@/ops/core/service/closed-values';
import { kitchenQueue } from '@/ops/core/work-queue-rules';
import { TicketCard } from '@/ops/fnb/kitchen/ticket-card';
import { canMove, hasMoved, nextTicketButton } from '@/ops/fnb/kitchen/ticket-rules';
import { TicketsFailure } from '@/ops/fnb/kitchen/tickets-failure';
import { useOrderWrites } from '@/ops/fnb/use-order-writes';
import { useRefreshFnb } from '@/ops/fnb/use-refresh-fnb';
import { useServerTime } from '@/ops/fnb/use-server-time';

const ALL_STATIONS = '';
const FAILED = 'Could not load tickets';

export default function KdsScreen() {
  return (
    <OpsGate screen="kds">
      <Kds />
    </OpsGate>
  );
}

function Kds() {
  const open = useOpenProperty();
  const { propertyId, property } = open;
  const { outletId: openedFor } = useRouteTexts();
  const [chosen, setChosen] = useState({ outletId: openedFor, station: ALL_STATIONS });

  const outlets = useCurrentQuery(outletsQuery(open));
  const active = (outlets.data ?? []).filter(({ isActive }) => isActive);
  const outlet = active.find(({ id }) => id === chosen.outletId) ?? active[0];
  const stations = outlet?.stations ?? [];
  const station = stations.length > 1 && stations.includes(chosen.station) ? chosen.station : ALL_STATIONS;

  const list = `${outlet?.id} ${station}`;
  const tickets = useLiveQuery(
    {
      ...kitchenQuery(open, outlet?.id ?? '', station),
      enabled: outlet !== undefined,
      select: (queue) => ({ ...queue, list }),
    },
    5,
  );
  const now = useServerTime(tickets);
  const { writeTo, run, failures } = useOrderWrites(tickets, useRefreshFnb());
  const queue = kitchenQueue(tickets.data?.tickets ?? [], now);
  const isResting = useJustChanged(queue.map(({ id, status }) => [id, status]));

  const move = ({ id, kotNumber }: KdsTicket, action: TicketAction) =>
    run({ id, name: kotNumber }, () => opsService.moveTicket(propertyId, id, action), {
      failed: 'The ticket was not updated',
      // Another station's list, which may be shown by then, tells nothing about this ticket.
      isDone: (latest) => (latest.list === list ? hasMoved(latest.tickets, id, action) : undefined),
      isOpen: (latest) => latest.list !== list || canMove(latest.tickets, id, action),
    });

  return (
    <OpsList
      title="Kitchen display"
      subtitle={outlet?.name ?? property.name}
      top={
        (active.length > 1 || stations.length > 1) && (
          <SideBySide>
            {active.length > 1 && (
              <Segmented
                options={active.map(({ id, name }) => ({ value: id, label: name }))}
                value={outlet?.id}
                onChange={(outletId) => setChosen({ outletId, station: ALL_STATIONS })}
              />
            )}
            {stations.length > 1 && (
              <Segmented
                options={[
                  { value: ALL_STATIONS, label: 'All stations' },
                  ...stations.map((value) => ({ value, label: label(value) })),
                ]}
                value={station}
                onChange={(value) => setChosen({ outletId: outlet?.id, station: value })}
              />
            )}
          </SideBySide>
        )
      }
      notice={failures}
      // Not above the tickets, where it would cover the ones that are most urgent.
      footer={refreshFailure(tickets, FAILED, TicketsFailure)}
      {...usePull(tickets.refetch)}
      columnWidth={380}
      items={queue}
      listKey={list}
      keyOf={({ id }) => id}
      empty={
        <Loaded query={outlets} failed="Could not load outlets" quiet>
          {() =>
            outlet ? (
              <Loaded
                query={tickets}
                failed={FAILED}
                quiet
                loading="Loading tickets…"
                Failure={TicketsFailure}
              >
                {() =>
                  !tickets.isError && (
                    <Notice
                      tone="success"
                      title="All caught up"
                      message="New kitchen tickets appear here automatically."
                    />
                  )
                }
              </Loaded>
            ) : (
              <NoOutlet />
            )
          }
        </Loaded>
      }
      renderItem={(ticket) => {
        const write = writeTo(ticket.id);
        const next = nextTicketButton(ticket);
        const isDisabled = isResting || write.isOutdated;
        return (
          <TicketCard ticket={ticket} now={now}>
            <WriteNotice write={{ ...write, failure: null }} />
            <View style={styles.buttons}>
              {next && (
                <Button
                  title={next.title}
                  variant={next.action === 'bump' ? 'primary' : 'accent'}
                  loading={write.isRunning()}
                  disabled={isDisabled}
                  onPress={() => move(ticket, next.action)}
                  style={[styles.button, styles.main]}
                  textStyle={styles.buttonText}
                />
              )}
              {ticket.status === 'ready' && (
                <Button
                  title="Recall"
                  variant="secondary"
                  disabled={isDisabled || write.isBusy}
                  onPress={() => move(ticket, 'recall')}
                  style={styles.button}
                  textStyle={styles.buttonText}
                />
              )}
            </View>
          </TicketCard>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  // Large and far apart, for wet hands.
  buttons: { flexDirection: 'row', gap: 20 },
  button: { minHeight: 64 },
  main: { flex: 1 },
  buttonText: { fontSize: 20, lineHeight: 26 },
});
