import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import type { StaffStatus } from '@/ops/core/records/staff';
import { canManageStaff } from '@/ops/staff/access-rules';
import { StaffCard } from '@/ops/staff/people/staff-card';
import { staffQuery } from '@/ops/staff/people/staff-queries';
import { filterStaff } from '@/ops/staff/staff-list-rules';

const STATUSES = [
  { value: 'all', label: 'All' },
  { value: 'active', label: 'Active' },
  { value: 'suspended', label: 'Suspended' },
] as const;

export default function StaffScreen() {
  return (
    <OpsGate screen="staff">
      <Staff />
    </OpsGate>
  );
}

/** The people who work at the property. */
function Staff() {
  const open = useOpenProperty();
  const router = useRouter();
  const [search, setSearch] = useState('');
  const [status, setStatus] = useState<StaffStatus | 'all'>('all');
  const staff = useCurrentQuery(staffQuery(open));
  const mayManage = canManageStaff(open.scope);

  return (
    <LoadedList
      query={staff}
      failed="Could not load staff"
      title="Staff"
      subtitle={open.property.name}
      top={
        <>
          <SearchField
            label="Search staff"
            placeholder="Search name, staff ID, login ID, role"
            value={search}
            onChangeText={setSearch}
          />
          <Segmented options={STATUSES} value={status} onChange={setStatus} />
        </>
      }
      columnWidth={340}
      head={
        mayManage && (
          <Button
            title="Add staff member"
            variant="accent"
            style={styles.add}
            onPress={() => router.navigate('/(ops)/staff/member')}
          />
        )
      }
      items={staff.data && filterStaff(staff.data, search, status)}
      listKey={`${status} ${search}`}
      keyOf={({ memberId }) => memberId}
      renderItem={(member) => (
        <StaffCard
          member={member}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/staff/member', params: { memberId: member.memberId } })
          }
        />
      )}
      empty={
        <Notice
          title={search.trim() || status !== 'all' ? 'Nobody matches' : 'No staff yet'}
          message={
            !search.trim() && mayManage
              ? 'The owner always has full access. Add front desk, housekeeping and kitchen staff here.'
              : null
          }
        />
      }
    />
  );
}

const styles = StyleSheet.create({ add: { alignSelf: 'flex-start', marginBottom: 12 } });
