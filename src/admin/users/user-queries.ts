import { queryOptions } from '@tanstack/react-query';
import type { User } from '@/core/domain/user';
import { usersService } from '@/core/domain/users-service';
import type { RoleTab } from './user-rules';

export const userListQuery = (tab: RoleTab, search: string) =>
  queryOptions({
    // Accounts of every status.
    queryKey: ['admin', 'users', tab, 'all', search],
    queryFn: async () => {
      const role = tab === 'all' ? undefined : tab;
      const list = await usersService.findAll({ role, search: search.trim() || undefined, limit: 50 });
      return list.data;
    },
    // While somebody types, the list stands still until the next one is there. That one was empty says nothing of the next.
    placeholderData: (shown: User[] | undefined, query) =>
      query?.queryKey[2] === tab && shown?.length ? shown : undefined,
  });

export const userQuery = (id: string) =>
  queryOptions({ queryKey: ['admin', 'user', id], queryFn: () => usersService.findOne(id) });
