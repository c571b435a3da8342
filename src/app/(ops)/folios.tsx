import { useRouter } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { label, money, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Segmented } from '@/core/ui/fields/segmented';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Pager } from '@/core/ui/screen/pager';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { foliosQuery } from '@/ops/core/ops-queries';
import type { Folio } from '@/ops/core/records/folio';
import { Balance } from '@/ops/front-office/balance';
import { CaptionRow } from '@/ops/front-office/caption-row';

const PAGE = 50;
const STATUSES = [
  { value: 'open', label: 'Open' },
  { value: 'closed', label: 'Closed' },
] as const;

export default function FoliosScreen() {
  return (
    <OpsGate screen="folios">
      <Folios />
    </OpsGate>
  );
}

function Folios() {
  const open = useOpenProperty();
  const router = useRouter();
  const [status, setStatus] = useState<Folio['status']>('open');
  const [page, setPage] = useState(1);
  const folios = useCurrentQuery(foliosQuery(open, status, page));
  const { data: list } = folios;
  const pager = usePager(page, setPage, list?.total, list?.limit || PAGE);

  return (
    <LoadedList
      query={folios}
      failed="Could not load folios"
      title="Folios"
      subtitle={list ? `${list.total} ${status}` : open.property.name}
      top={
        <Segmented
          options={STATUSES}
          value={status}
          onChange={(next) => {
            setStatus(next);
            setPage(1);
          }}
        />
      }
      items={list?.data}
      keyOf={({ id }) => id}
      listKey={`${status} ${page}`}
      renderItem={(folio) => (
        <FolioCard
          folio={folio}
          onPress={() => router.navigate({ pathname: '/(ops)/folio', params: { folioId: folio.id } })}
        />
      )}
      empty={<Notice title={`No ${status} folios`} />}
      foot={pager && <Pager {...pager} />}
    />
  );
}

function FolioCard({ folio, onPress }: { folio: Folio; onPress: () => void }) {
  const { folioNumber, currency, status } = folio;
  return (
    <RecordCard
      title={folio.billToName || 'Guest'}
      right={<Balance amount={folio.balance} currency={currency} />}
      spokenLabel={`Folio ${folioNumber}`}
      onPress={onPress}
    >
      <CaptionRow
        text={`${folioNumber} · opened ${shortDate(folio.createdAt)}`}
        right={`of ${money(amountOf(folio.chargesTotal), currency)}`}
      />
      <View style={opsStyles.wrap}>
        <Pill text={label(folio.type)} />
        <Pill text={label(status)} tone={status === 'open' ? 'info' : 'neutral'} />
        {!folio.stayId && <Pill text="Walk-in" />}
      </View>
    </RecordCard>
  );
}
