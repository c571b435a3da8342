import { useRouter } from 'expo-router';
import { useState } from 'react';
import { quotationListQuery } from '@/agent/agent-queries';
import { QuotationCard } from '@/agent/quotations/quotation-card';
import { QUOTATION_TABS, type QuotationTab } from '@/agent/quotations/quotation-rules';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';

export default function AgentQuotationsListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<QuotationTab>('all');
  const quotations = useCurrentQuery(quotationListQuery);
  const create = () => router.navigate('/(agent)/quotations/create');

  return (
    <LoadedList
      query={quotations}
      failed="Could not load the quotations"
      refreshFailed="Could not refresh the quotations"
      title="Client Quotations"
      subtitle="Manage proposals and conversion"
      rightAction={<Button title="+ New" size="sm" onPress={create} />}
      top={<Segmented options={QUOTATION_TABS} value={tab} onChange={setTab} />}
      listKey={tab}
      items={quotations.data?.filter(({ status }) => tab === 'all' || status === tab)}
      keyOf={({ id }) => id}
      renderItem={(quotation) => (
        <QuotationCard
          quotation={quotation}
          onPress={() => router.navigate(`/(agent)/quotations/${quotation.id}`)}
        />
      )}
      empty={
        <EmptyState
          title="No Quotations Found"
          description="You have not created any quotations matching this status."
          actionLabel="Create Quotation"
          onAction={create}
        />
      }
    />
  );
}
