import { useState } from 'react';
import { Text, View } from 'react-native';
import { Pill } from '../cards/pill';
import { RecordCard } from '../cards/record-card';
import { TextField } from '../fields/text-field';
import { Loading } from '../screen/loading';
import { OpsList } from '../screen/ops-list';
import { opsStyles } from '../screen/ops-styles';
import { Pager } from '../screen/pager';

const NAMES = ['Meera Krishnan', 'Venkatanarasimharajuvaripeta Subrahmanyam Iyer', 'Li Wu', 'Ananya Rao'];
const BOOKINGS = Array.from({ length: 400 }, (_, index) => ({
  id: `TLV-${2048 + index}`,
  name: NAMES[index % NAMES.length] ?? '',
  due: index % 3 === 0 ? 2400 * (index + 1) : 0,
}));
const PAGE = 100;

export function LongListExample() {
  const [page, setPage] = useState(1);
  const [search, setSearch] = useState('');
  const pages = BOOKINGS.length / PAGE;
  const shown = BOOKINGS.slice((page - 1) * PAGE, page * PAGE).filter(({ name }) =>
    name.toLowerCase().includes(search.toLowerCase()),
  );
  return (
    <OpsList
      title="Bookings"
      subtitle="400 this month"
      head={
        <TextField
          label="Search"
          placeholder="Booking ref, guest name"
          value={search}
          onChangeText={setSearch}
        />
      }
      items={shown}
      listKey={page}
      keyOf={({ id }) => id}
      empty={<Loading />}
      foot={
        <Pager
          label={`Page ${page} of ${pages}`}
          onPrevious={page > 1 ? () => setPage(page - 1) : null}
          onNext={page < pages ? () => setPage(page + 1) : null}
        />
      }
      renderItem={({ id, name, due }) => (
        <RecordCard
          title={name}
          caption={`${id} · Deluxe King · 05 Mar → 07 Mar · 2A 1C`}
          right={due ? `₹${due.toLocaleString('en-IN')}.00` : 'Paid'}
          onPress={() => undefined}
        >
          <View style={opsStyles.wrap}>
            <Pill text="Confirmed" tone="success" />
            {!!due && <Pill text="Balance due" tone="warning" />}
          </View>
          {!!due && <Text style={opsStyles.line}>Arrives after 22:00</Text>}
        </RecordCard>
      )}
    />
  );
}
