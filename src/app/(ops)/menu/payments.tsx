import { canSetOutletPayments } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import { OutletPayments } from '@/ops/fnb/menu/outlet-payments';

const FAILED = 'Could not load the outlet';

export default function OutletPaymentsScreen() {
  return (
    <OpsGate screen="menu">
      <Payments />
    </OpsGate>
  );
}

/** Where an outlet's guests pay to. */
function Payments() {
  const open = useOpenProperty();
  const { outletId } = useRouteTexts();
  const mayChange = canSetOutletPayments(open.scope);
  const isLinked = isUuid(outletId);
  const outlets = useCurrentQuery({ ...outletsQuery(open), enabled: mayChange && isLinked });
  const pull = usePull(outlets.refetch);

  return (
    <OpsScreen
      title="Payment QR & UPI"
      subtitle={outlets.data?.find(({ id }) => id === outletId)?.name}
      notice={refreshFailure(outlets, FAILED)}
      {...(mayChange && isLinked && pull)}
    >
      {!mayChange ? (
        <Notice
          tone="warning"
          title="No access"
          message="Changing where guests pay needs the property settings permission (owner or general manager)."
        />
      ) : !isLinked ? (
        <Notice tone="danger" title="This link is not valid" />
      ) : (
        <Loaded query={outlets} failed={FAILED} afresh quiet>
          {(list) => {
            const outlet = list.find(({ id }) => id === outletId);
            return outlet ? (
              <OutletPayments outlets={outlets} outlet={outlet} />
            ) : (
              <Notice tone="danger" title="Outlet not found" />
            );
          }}
        </Loaded>
      )}
    </OpsScreen>
  );
}
