/*
 * Builds the options for reads that several screens share, pairing a cache key with the service
 * call that fills it. The keys come from `keyFor`, which puts 'ops', the user and the property in
 * front; by that prefix `refresh`, a change of property and a new business day reach these
 * entries. Whatever varies a request must be part of its key as well, or two different answers
 * would share one entry.
 */
import { queryOptions } from '@tanstack/react-query';
import { opsService } from './ops-service';
import type { OpenProperty } from './records/property';
import type { DeskList } from './records/stay';

// What the home shows of other operations screens: both read the same, so that either opens on what is known already.

type Open = Pick<OpenProperty, 'propertyId' | 'keyFor'>;

export const deskFiguresQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('desk-dashboard'),
    queryFn: () => opsService.frontDeskDashboard(propertyId),
  });

/**
 * Keys match element by element, so invalidating `keyFor('desk')` reaches each of these lists but
 * not 'desk-dashboard'.
 */
export const deskListQuery = ({ propertyId, keyFor }: Open, list: DeskList) =>
  queryOptions({ queryKey: keyFor('desk', list), queryFn: () => opsService.deskList(propertyId, list) });

export const dailyReportQuery = ({ propertyId, keyFor }: Open, from: string, to: string) =>
  queryOptions({
    queryKey: keyFor('report', from, to),
    queryFn: () => opsService.dailyReport(propertyId, from, to),
  });

export const nightAuditQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('na-preview'),
    queryFn: () => opsService.nightAuditPreview(propertyId),
  });

export const housekeepingBoardQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('hk-board'),
    queryFn: () => opsService.housekeepingBoard(propertyId),
  });

/** Those of the signed-in user that are not done. */
export const myOpenTasksQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('tasks', 'mine-open'),
    // The key names none of these filters, so they must stay fixed here: a caller with another
    // limit would need a key of its own.
    queryFn: () => opsService.tasks(propertyId, { statuses: ['open', 'in_progress'], mine: true, limit: 20 }),
  });

export const taskAssigneesQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({
    queryKey: keyFor('tasks', 'assignees'),
    queryFn: () => opsService.taskAssignees(propertyId),
  });

export const outletsQuery = ({ propertyId, keyFor }: Open) =>
  queryOptions({ queryKey: keyFor('fnb-outlets'), queryFn: () => opsService.outlets(propertyId) });

/** Without a station, the tickets of all. */
export const kitchenQuery = ({ propertyId, keyFor }: Open, outletId: string, station = '') =>
  queryOptions({
    queryKey: keyFor('kds', outletId, station),
    queryFn: () => opsService.kds(propertyId, outletId, station || undefined),
  });

/**
 * Status and page are both in the key, so page 2 of the open folios and page 2 of the closed ones
 * are kept apart.
 */
export const foliosQuery = ({ propertyId, keyFor }: Open, status: 'open' | 'closed', page: number) =>
  queryOptions({
    queryKey: keyFor('folios', status, page),
    queryFn: () => opsService.folios(propertyId, status, page),
  });
