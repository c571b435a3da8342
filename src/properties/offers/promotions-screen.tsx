import { useState } from 'react';
import { UserRole } from '@/core/domain/enums';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { NameChips } from '@/core/ui/fields/name-chips';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useSingleTask } from '@/core/write/use-single-task';
import { OfferCard } from './offer-card';
import { EditedOffer, NewOffer } from './offer-editor';
import { offerHotelsQuery, offersQuery, refreshOffers } from './offer-queries';
import { shownOffers, type KindFilter, type Promotion } from './offer-rules';

const KINDS: { value: KindFilter; label: string }[] = [
  { value: 'all', label: 'All' },
  { value: 'auto', label: 'Auto deals' },
  { value: 'coupon', label: 'Coupons' },
  { value: 'inactive', label: 'Paused' },
];
const EVERY_HOTEL = { id: '', name: 'Every hotel' };

/** Deals and coupons: a hotelier's own, and all of them for whoever else comes here. */
export function AdminPromotionsScreen() {
  const { user } = useAuth();
  const hotelierId = user?.role === UserRole.HOTELIER ? user.id : null;
  const hotels = useCurrentQuery(offerHotelsQuery(hotelierId));
  const offers = useCurrentQuery(offersQuery);
  const writeTo = useRecordWrites(offers, refreshOffers);
  const [kind, setKind] = useState<KindFilter>('all');
  const [hotelId, setHotelId] = useState(EVERY_HOTEL.id);
  const [editor, setEditor] = useState<'new' | Promotion | null>(null);
  const [openingId, setOpeningId] = useState<string | null>(null);
  const opening = useSingleTask();

  const shown = offers.data && shownOffers(offers.data, kind, hotelId);
  const isResting = useJustChanged(shown?.map(({ id, isActive }) => [id, isActive]));
  const openCreate = () => setEditor('new');

  /** The form opens on what is stored now. */
  const openEdit = ({ id }: Promotion) =>
    opening.run(async () => {
      setOpeningId(id);
      const { data, isError } = await offers.refetch();
      const offer = data?.find((one) => one.id === id);
      if (offer && !isError) setEditor(offer);
    });

  const editorProps = { offers, hotels, isHotelier: !!hotelierId, onClose: () => setEditor(null) };
  return (
    <>
      <LoadedList
        query={offers}
        failed="Could not load the offers"
        refreshFailed="Could not refresh the offers"
        loading="Loading offers…"
        title="Offers & Coupons"
        subtitle="Auto deals and coupon codes"
        rightAction={<Button title="+ New" size="sm" onPress={openCreate} />}
        top={
          <>
            <Segmented options={KINDS} value={kind} onChange={setKind} />
            {hotels.data && hotels.data.length > 1 && (
              <NameChips of={[EVERY_HOTEL, ...hotels.data]} chosenId={hotelId} onChoose={setHotelId} />
            )}
          </>
        }
        {...usePull(offers.refetch, hotels.refetch)}
        items={shown}
        listKey={`${kind} ${hotelId}`}
        keyOf={({ id }) => id}
        renderItem={(offer) => (
          <OfferCard
            offer={offer}
            hotels={hotels.data ?? []}
            write={writeTo(offer.id)}
            isResting={isResting}
            isOpening={opening.isRunning && openingId === offer.id}
            onEdit={() => openEdit(offer)}
          />
        )}
        empty={
          <EmptyState
            title="No offers here"
            description="Create an auto-applied deal or a coupon code for one or more hotels."
            actionLabel="Create offer"
            onAction={openCreate}
          />
        }
      />
      {editor === 'new' && <NewOffer {...editorProps} />}
      {editor && editor !== 'new' && <EditedOffer {...editorProps} offer={editor} />}
    </>
  );
}
