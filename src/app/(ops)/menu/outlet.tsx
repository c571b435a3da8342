import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import { EditedOutlet, NewOutlet } from '@/ops/fnb/menu/outlet-editor';

const FAILED = 'Could not load the outlet';

export default function OutletScreen() {
  return (
    <OpsGate screen="menu">
      <OutletEditor />
    </OpsGate>
  );
}

function OutletEditor() {
  const open = useOpenProperty();
  const { outletId } = useRouteTexts();
  const outlets = useCurrentQuery(outletsQuery(open));
  const isNew = !isUuid(outletId);
  const known = outlets.data?.find(({ id }) => id === outletId);
  const title = isNew ? 'New outlet' : `Edit ${known?.name ?? 'outlet'}`;

  if (!open.can(PERMS.FNB_MENU_MANAGE)) {
    return (
      <OpsScreen title={title}>
        <Notice tone="warning" title="No access" message="Only managers can change outlets." />
      </OpsScreen>
    );
  }
  if (isNew) {
    return (
      <OpsScreen title={title}>
        <NewOutlet outlets={outlets} />
      </OpsScreen>
    );
  }
  return (
    <OpsScreen title={title} notice={refreshFailure(outlets, FAILED)}>
      <Loaded query={outlets} failed={FAILED} afresh quiet>
        {(list) => {
          const outlet = list.find(({ id }) => id === outletId);
          return outlet ? (
            <EditedOutlet outlets={outlets} outlet={outlet} />
          ) : (
            <Notice tone="danger" title="Outlet not found" />
          );
        }}
      </Loaded>
    </OpsScreen>
  );
}
