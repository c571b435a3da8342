import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { NewSupplier, StoredSupplier } from '@/ops/stock/purchasing/supplier-editor';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { useSuppliers } from '@/ops/stock/stock-queries';

const FAILED = 'Could not load the supplier';

export default function SupplierScreen() {
  return (
    <OpsGate screen="stock">
      <SupplierOfRoute />
    </OpsGate>
  );
}

function SupplierOfRoute() {
  const { scope } = useOpenProperty();
  const { supplierId } = useRouteTexts();
  if (isUuid(supplierId)) return <Stored key={supplierId} supplierId={supplierId} />;
  return (
    <OpsScreen title="New supplier">
      {stockAccess(scope).purchase ? (
        <NewSupplier />
      ) : (
        <Notice
          tone="warning"
          title="No access"
          message="Adding suppliers needs the purchase manage permission."
        />
      )}
    </OpsScreen>
  );
}

function Stored({ supplierId }: { supplierId: string }) {
  const { scope } = useOpenProperty();
  const query = useSuppliers(true);
  const supplier = query.data?.find(({ id }) => id === supplierId);
  return (
    <OpsScreen title={supplier?.name ?? 'Supplier'} notice={refreshFailure(query, FAILED)}>
      <Loaded query={query} failed={FAILED} afresh quiet>
        {(suppliers) =>
          supplier ? (
            <>
              {!stockAccess(scope).purchase && (
                <Notice title="View only" message="Editing suppliers needs the purchase manage permission." />
              )}
              <StoredSupplier query={query} suppliers={suppliers} supplierId={supplierId} />
            </>
          ) : (
            <Notice tone="danger" title="Supplier not found" />
          )
        }
      </Loaded>
    </OpsScreen>
  );
}
