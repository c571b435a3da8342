import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { canManageStaff } from '@/ops/staff/access-rules';
import { NewMember } from '@/ops/staff/people/new-member';
import { staffQuery } from '@/ops/staff/people/staff-queries';
import { StoredMember } from '@/ops/staff/people/stored-member';
import { fullName } from '@/ops/staff/staff-list-rules';

const FAILED = 'Could not load staff';

export default function StaffMemberScreen() {
  const { memberId } = useRouteTexts();
  return (
    <OpsGate screen="staff">
      {!memberId ? (
        <Adding />
      ) : isUuid(memberId) ? (
        <Stored key={memberId} memberId={memberId} />
      ) : (
        <OpsScreen title="Staff member">
          <Notice tone="danger" title="This link is not valid" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function Adding() {
  const open = useOpenProperty();
  const mayManage = canManageStaff(open.scope);
  const query = useCurrentQuery({ ...staffQuery(open), enabled: mayManage });
  if (!mayManage) {
    return (
      <OpsScreen title="Add staff">
        <Notice
          tone="warning"
          title="No access"
          message="Adding staff needs the staff management permission."
        />
      </OpsScreen>
    );
  }
  return (
    <OpsScreen title="Add staff member" subtitle={open.property.name}>
      <Loaded query={query} failed={FAILED} afresh>
        {() => <NewMember query={query} />}
      </Loaded>
    </OpsScreen>
  );
}

function Stored({ memberId }: { memberId: string }) {
  const query = useCurrentQuery(staffQuery(useOpenProperty()));
  const member = query.data?.find((one) => one.memberId === memberId);
  return (
    <OpsScreen
      title={member ? fullName(member) : 'Staff member'}
      subtitle={member?.phoneNumber || member?.loginId}
      notice={refreshFailure(query, FAILED)}
    >
      <Loaded query={query} failed={FAILED} afresh quiet>
        {() =>
          member ? (
            <StoredMember query={query} member={member} />
          ) : (
            <Notice
              tone="warning"
              title="Not found"
              message="This person no longer has access to this property."
            />
          )
        }
      </Loaded>
    </OpsScreen>
  );
}
