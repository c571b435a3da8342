import { queryOptions } from '@tanstack/react-query';
import { opsService } from '../../core/ops-service';
import type { OpenProperty } from '../../core/records/property';
import type { OrderScope } from '../../core/service/closed-values';

type Open = Pick<OpenProperty, 'propertyId' | 'keyFor'>;

export const ordersQuery = ({ propertyId, keyFor }: Open, outletId: string, scope: OrderScope) =>
  queryOptions({
    queryKey: keyFor('fnb-orders', outletId, scope),
    queryFn: () => opsService.orders(propertyId, outletId, scope),
  });

export const orderQuery = ({ propertyId, keyFor }: Open, orderId: string) =>
  queryOptions({
    queryKey: keyFor('fnb-order', orderId),
    queryFn: () => opsService.order(propertyId, orderId),
  });

/** The dishes that can be had now. */
export const posMenuQuery = ({ propertyId, keyFor }: Open, outletId: string) =>
  queryOptions({
    queryKey: keyFor('fnb-menu', outletId, 'available'),
    queryFn: () => opsService.menu(propertyId, outletId, true),
  });

/** Forgotten with its screen: after a change of guests a room would still carry the old name. */
export const roomsInHouseQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('fnb-rooms-in-house'),
    queryFn: () => opsService.roomsInHouse(propertyId),
    gcTime: 0,
  });
