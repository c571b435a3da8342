import { useRouter } from 'expo-router';
import { useState } from 'react';
import { AuditCard } from '@/admin/audit-card';
import {
  listTone,
  matchingQuotations,
  QUOTATION_TABS,
  type QuotationTab,
} from '@/admin/quotations/audit-quotation-rules';
import { quoteRef, quoteTotal } from '@/core/domain/bookings/quotation-rules';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { formatCurrency } from '@/core/format/currency';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';

export default function AdminQuotationsListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<QuotationTab>('all');
  const [search, setSearch] = useState('');
  const quotations = useCurrentQuery({
    queryKey: ['admin', 'quotations'],
    queryFn: quotationsService.findAll,
  });

  return (
    <LoadedList
      query={quotations}
      failed="Could not load the quotations"
      refreshFailed="Could not refresh the quotations"
      loading="Loading quotation records..."
      title="Agent Quotations"
      subtitle="Global travel proposals & client offers"
      top={
        <>
          <SearchField
            label="Search quotations"
            placeholder="Filter by quote ref, client, agent, hotel..."
            value={search}
            onChangeText={setSearch}
          />
          <Segmented options={QUOTATION_TABS} value={tab} onChange={setTab} />
        </>
      }
      listKey={`${tab} ${search}`}
      items={quotations.data && matchingQuotations(quotations.data, tab, search)}
      keyOf={({ id }) => id}
      renderItem={(quotation) => (
        <AuditCard
          reference={quoteRef(quotation)}
          hotel={quotation.hotelName || 'Property Proposal'}
          status={quotation.status}
          tone={listTone(quotation.status)}
          facts={[
            ['Agent:', `${quotation.agentName || 'Travel Partner'} (${quotation.agentCompany || 'Agency'})`],
            [
              'Client:',
              [quotation.clientName, quotation.clientEmail && `(${quotation.clientEmail})`].join(' ').trim(),
            ],
            [
              'Dates:',
              `${quotation.checkInDate} → ${quotation.checkOutDate} (${quotation.numRooms ?? 1} rm)`,
            ],
          ]}
          total={['Client Quote Total:', formatCurrency(quoteTotal(quotation), quotation.currency)]}
          action="Audit Quotation & Policy →"
          onPress={() => router.navigate(`/(admin)/quotations/${quotation.id}`)}
        />
      )}
      empty={
        <EmptyState
          title="No Quotations Found"
          description={
            search
              ? 'No quotation proposals match your filter criteria.'
              : 'No travel agent quotations recorded yet.'
          }
        />
      }
    />
  );
}
