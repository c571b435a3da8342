import { isUuid } from '@/core/domain/uuid';
import { money } from '@/core/format/display';
import { personName } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { GuestEditor } from '@/ops/front-office/guests/guest-editor';
import { GuestStays } from '@/ops/front-office/guests/guest-stays';

const FAILED = 'Could not load the guest';

export default function GuestProfileScreen() {
  const { guestId } = useRouteTexts();
  return (
    <OpsGate screen="guests">
      {isUuid(guestId) ? (
        <Profile key={guestId} guestId={guestId} />
      ) : (
        <OpsScreen title="Guest">
          <Notice tone="danger" title="Guest not found" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function Profile({ guestId }: { guestId: string }) {
  const { propertyId, keyFor } = useOpenProperty();
  const query = useCurrentQuery({
    queryKey: keyFor('guest', guestId),
    queryFn: () => opsService.guest(propertyId, guestId),
  });
  const profile = query.data?.profile;
  return (
    <OpsScreen
      title={profile ? personName(profile) : 'Guest'}
      subtitle={profile && `${profile.totalStays ?? 0} stay(s) · ${money(profile.totalSpend)}`}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed={FAILED} afresh quiet>
        {(guest) => (
          <>
            <GuestEditor query={query} guest={guest} />
            <GuestStays stays={guest.stays} />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}
