import { useRouter } from 'expo-router';
import { useState } from 'react';
import { SummaryCard, SummaryLine, SummaryStep } from '@/admin/summary-card';
import { UserBadges } from '@/admin/users/user-badges';
import { userListQuery } from '@/admin/users/user-queries';
import { ROLE_TABS, type RoleTab } from '@/admin/users/user-rules';
import type { User } from '@/core/domain/user';
import { formatDate } from '@/core/format/dates';
import { personName } from '@/core/format/words';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { SearchField } from '@/core/ui/fields/search-field';
import { Segmented } from '@/core/ui/fields/segmented';
import { EmptyState } from '@/core/ui/screen/empty-state';

export default function AdminUsersListScreen() {
  const router = useRouter();
  const [tab, setTab] = useState<RoleTab>('all');
  const [search, setSearch] = useState('');
  const users = useCurrentQuery(userListQuery(tab, search));

  return (
    <LoadedList
      query={users}
      failed="Could not load the accounts"
      refreshFailed="Could not refresh the accounts"
      title="User Accounts"
      subtitle="Platform identity & permissions"
      top={
        <>
          <SearchField
            label="Search users"
            placeholder="Search by name or email..."
            value={search}
            onChangeText={setSearch}
            isSearching={users.isPlaceholderData}
          />
          <Segmented options={ROLE_TABS} value={tab} onChange={setTab} />
        </>
      }
      listKey={`${tab} ${search}`}
      items={users.data}
      keyOf={({ id }) => id}
      renderItem={(user) => (
        <UserCard user={user} onPress={() => router.navigate(`/(admin)/users/${user.id}`)} />
      )}
      empty={
        <EmptyState
          title="No Users Found"
          description="No user accounts match the selected filters or search query."
        />
      }
    />
  );
}

function UserCard({ user, onPress }: { user: User; onPress: () => void }) {
  const { email, companyName, createdAt } = user;
  return (
    <SummaryCard
      title={personName(user)}
      lines={[email, companyName && `🏢 ${companyName}`]}
      right={<UserBadges user={user} />}
      foot={
        <>
          <SummaryLine>Joined: {formatDate(createdAt)}</SummaryLine>
          <SummaryStep>Inspect & Status →</SummaryStep>
        </>
      }
      onPress={onPress}
    />
  );
}
