import { api, type PagedList } from '../api/api-client';
import { pathSegment } from '../api/path-segment';
import { pageOf, recordOf } from '../api/replies';
import type { UserRole, UserStatus } from './enums';
import { userGaps, type User } from './user';

interface UserListParams {
  role?: UserRole;
  status?: UserStatus;
  search?: string;
  page?: number;
  limit?: number;
}

export const usersService = {
  async findAll(params: UserListParams = {}): Promise<PagedList<User>> {
    const reply = await api.get<User[] | PagedList<User>>('/users', { params });
    return pageOf(reply.data, params, 50, userGaps);
  },

  async getStats(): Promise<unknown> {
    return (await api.get<unknown>('/users/stats')).data;
  },

  async findOne(id: string): Promise<User> {
    return recordOf((await api.get<User>(`/users/${pathSegment(id)}`)).data, userGaps);
  },

  async updateStatus(id: string, status: UserStatus): Promise<unknown> {
    return (await api.patch<unknown>(`/users/${pathSegment(id)}/status`, { status })).data;
  },
};
