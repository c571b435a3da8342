import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { ChargesByType, Ledger } from '@/ops/front-office/folios/folio-ledger';
import { FolioInvoices, FolioSummary, OtherWindows } from '@/ops/front-office/folios/folio-summary';

const FAILED = 'Could not load the folio';

export default function FolioScreen() {
  const { folioId } = useRouteTexts();
  return (
    <OpsGate screen="folios">
      {isUuid(folioId) ? (
        <Bill key={folioId} folioId={folioId} />
      ) : (
        <OpsScreen title="Folio">
          <Notice tone="danger" title="Folio not found" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function Bill({ folioId }: { folioId: string }) {
  const { propertyId, keyFor } = useOpenProperty();
  const query = useCurrentQuery({
    queryKey: keyFor('folio', folioId),
    queryFn: () => opsService.folio(propertyId, folioId),
  });
  return (
    <OpsScreen
      title={query.data?.folio.folioNumber ?? 'Folio'}
      subtitle={query.data?.folio.billToName}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(bill) => (
          <>
            <FolioSummary bill={bill} />
            <OtherWindows bill={bill} />
            <ChargesByType bill={bill} />
            <Ledger bill={bill} />
            <FolioInvoices bill={bill} />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}
