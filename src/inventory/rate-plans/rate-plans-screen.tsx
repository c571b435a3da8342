import { queryOptions, skipToken } from '@tanstack/react-query';
import { useState } from 'react';
import { refreshHotelPricingEverywhere } from '@/core/api/live-prices';
import { queryClient } from '@/core/api/query-client';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { ratePlansService } from '@/core/domain/hotels/rate-plans-service';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { NameChips } from '@/core/ui/fields/name-chips';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { LoadError } from '@/core/ui/screen/load-error';
import { OpsList } from '@/core/ui/screen/ops-list';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useSingleTask } from '@/core/write/use-single-task';
import { myPropertiesQuery } from '@/properties/property-queries';
import { roomListQuery } from '@/properties/rooms/room-queries';
import { useChosenHotel } from '@/properties/use-chosen-hotel';
import { EditedPlan, NewPlan } from './plan-editor';
import { RatePlanCard } from './rate-plan-card';

/** Those that rest too. */
const managedPlansQuery = (hotelId: string | null) =>
  queryOptions({
    queryKey: ['hotelier', 'rate-plans', hotelId],
    queryFn: hotelId ? () => ratePlansService.getManageRatePlans(hotelId) : skipToken,
  });

interface Editor {
  plan: RatePlan | null;
  /** As they were when the form opened: a price that changes meanwhile must not change the plan's rate. */
  rooms: RoomCategory[];
}

/** The rate plans of one hotel at a time, for its owner and for the platform's administrator. */
export function HotelierRatePlansScreen() {
  const route = useRouteTexts();
  const hotels = useCurrentQuery(myPropertiesQuery);
  const { hotelId, hotel, choose } = useChosenHotel(hotels.data, route.hotelId);
  const plans = useCurrentQuery(managedPlansQuery(hotelId));
  const rooms = useCurrentQuery(roomListQuery('hotelier', hotelId));
  const refresh = () => refreshHotelPricingEverywhere(queryClient, hotelId);
  const writeTo = useRecordWrites(plans, refresh);
  const isResting = useJustChanged(plans.data?.map(({ id }) => id));
  // Another hotel's list can't tell whether a plan is gone.
  const isWriting = !!plans.data?.some(({ id }) => writeTo(id).isBusy);
  const [editor, setEditor] = useState<Editor | null>(null);
  const [openingId, setOpeningId] = useState<string | null>(null);
  const opening = useSingleTask();
  const both = together(plans, rooms);

  /** The form sets the plan's rate by the room's price, so it opens on what is stored now. */
  const open = (id: string | null) =>
    opening.run(async () => {
      if (!hotelId) return setEditor({ plan: null, rooms: [] });
      setOpeningId(id);
      const { data, isError } = await both.refetch();
      if (!data || isError) return;
      const plan = data[0].find((one) => one.id === id) ?? null;
      if (plan || !id) setEditor({ plan, rooms: data[1] });
    });

  const editorProps = editor && {
    plans,
    rooms: editor.rooms,
    hotelId: hotelId ?? '',
    refresh,
    onClose: () => setEditor(null),
  };
  return (
    <>
      <OpsList
        title="Rate Plans"
        subtitle={hotel?.name ?? 'Configured pricing structures'}
        rightAction={
          !!hotelId && (
            <Button
              title="+ New Plan"
              size="sm"
              loading={opening.isRunning && !openingId}
              onPress={() => open(null)}
            />
          )
        }
        top={
          (hotels.data?.length ?? 0) > 1 && (
            <NameChips
              label="Select Property:"
              of={hotels.data ?? []}
              chosenId={hotelId}
              onChoose={choose}
              disabled={opening.isRunning || isWriting}
            />
          )
        }
        notice={
          hotelId && hotels.isError ? (
            <LoadError title="Could not load the properties" error={hotels.error} onRetry={hotels.refetch} />
          ) : (
            (refreshFailure(plans, 'Could not refresh the rate plans') ??
            (rooms.isError && (
              <LoadError
                title="Could not load the room categories"
                error={rooms.error}
                onRetry={rooms.refetch}
              />
            )))
          )
        }
        {...usePull(both.refetch)}
        items={plans.data}
        listKey={hotelId ?? ''}
        keyOf={({ id }) => id}
        renderItem={(plan) => (
          <RatePlanCard
            plan={plan}
            room={rooms.data?.find(({ id }) => id === plan.roomId)}
            write={writeTo(plan.id)}
            isResting={isResting}
            isOpening={opening.isRunning && openingId === plan.id}
            onEdit={() => open(plan.id)}
          />
        )}
        empty={
          <Loaded<unknown>
            query={hotelId ? plans : hotels}
            failed={hotelId ? 'Could not load the rate plans' : 'Could not load the properties'}
            quiet
          >
            {() => (
              <EmptyState
                title="No Rate Plans Configured"
                description="Create rate plans to define standard meal options, non-refundable rates, or seasonal discounts. A room needs one before guests can book it."
                actionLabel="+ Create Rate Plan"
                onAction={() => open(null)}
              />
            )}
          </Loaded>
        }
      />
      {editorProps && !editor.plan && <NewPlan {...editorProps} />}
      {editorProps && editor.plan && <EditedPlan {...editorProps} plan={editor.plan} />}
    </>
  );
}
