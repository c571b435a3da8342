import { useRouter } from 'expo-router';
import { useState } from 'react';
import { invoiceListQuery, INVOICES_A_PAGE } from '@/agent/agent-queries';
import { InvoiceCard } from '@/agent/invoices/invoice-card';
import { BookingStatus } from '@/core/domain/enums';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { Notice } from '@/core/ui/cards/notice';
import { SearchLine } from '@/core/ui/fields/search-line';
import { Segmented } from '@/core/ui/fields/segmented';
import { Pager } from '@/core/ui/screen/pager';

const TABS = [
  { value: BookingStatus.CONFIRMED, label: 'Confirmed' },
  { value: BookingStatus.COMPLETED, label: 'Completed' },
] as const;
type Tab = (typeof TABS)[number]['value'];

export default function AgentInvoicesScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<Tab>(BookingStatus.CONFIRMED);
  const [page, setPage] = useState(1);
  const [search, setSearch] = useState('');
  const bookings = useCurrentQuery(invoiceListQuery(tab, page, search));
  const pager = usePager(page, setPage, bookings.data?.total, INVOICES_A_PAGE);

  function chooseTab(chosen: Tab) {
    setTab(chosen);
    setPage(1);
  }
  function find(text: string) {
    setSearch(text.trim());
    setPage(1);
  }

  return (
    <LoadedList
      query={bookings}
      failed="Could not load invoices"
      refreshFailed="Could not refresh the invoices"
      title="Invoices"
      subtitle="GST tax invoices for your bookings"
      top={
        <>
          <SearchLine label="Search bookings" placeholder="Booking ref or guest" onSearch={find} />
          <Segmented options={TABS} value={tab} onChange={chooseTab} />
        </>
      }
      listKey={`${tab} ${page} ${search}`}
      items={bookings.data?.data}
      keyOf={({ id }) => id}
      renderItem={(booking) => (
        <InvoiceCard booking={booking} onPress={() => router.navigate(`/(agent)/invoices/${booking.id}`)} />
      )}
      foot={pager && <Pager {...pager} />}
      empty={
        <Notice
          title={search ? 'No bookings match' : `No ${tab} bookings`}
          message="Invoices are available once a booking is confirmed."
        />
      }
    />
  );
}
