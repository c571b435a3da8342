import { api, type PagedList } from '../api/api-client';
import { pageOf } from '../api/replies';
import { pathSegment } from '../api/path-segment';
import type { UserRole, UserStatus } from './enums';
import type { User } from './user';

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
    return pageOf(reply.data, params, 50);
  },

  async getStats(): Promise<unknown> {
    return (await api.get<unknown>('/users/stats')).data;
  },

  async findOne(id: string): Promise<User> {
    return (await api.get<User>(`/users/${pathSegment(id)}`)).data;
  },

  async updateStatus(id: string, status: UserStatus): Promise<User> {
    return (await api.patch<User>(`/users/${pathSegment(id)}/status`, { status })).data;
  },
};
