import { lookUp, memberOf } from '@/core/domain/look-up';
import { instantOf } from '@/core/format/calendar';
import { toLocalDateString } from '@/core/format/dates';
import { shortDate, timeOfDay } from '@/core/format/display';

export interface AuditEntry {
  id: string;
  /** A dotted code such as "organization.property_moved_out". */
  action: string;
  createdAt: string;
  actorType: string;
  actorId?: string | null;
  /** Whatever the server noted about the change. */
  details?: unknown;
}

export interface AuditPage {
  data: AuditEntry[];
  total: number;
  page: number;
  limit: number;
}

export const AUDIT_PAGE_SIZE = 50;

const ORGANIZATION_ACTIONS = {
  'organization.property_moved_out': 'Hotel moved to another organization',
  'organization.property_unlinked': 'Hotel unlinked from this organization',
  'organization.property_history_transferred': 'Hotel’s history handed to another organization',
};

function isEntry(value: unknown): value is AuditEntry {
  return typeof memberOf(value, 'id') === 'string' && typeof memberOf(value, 'action') === 'string';
}

export function normalizeAuditPage(reply: unknown): AuditPage {
  const entries = memberOf(reply, 'data');
  const count = (name: string, fallback: number) => Number(memberOf(reply, name)) || fallback;
  return {
    data: Array.isArray(entries) ? entries.filter(isEntry) : [],
    total: count('total', 0),
    page: count('page', 1),
    limit: count('limit', AUDIT_PAGE_SIZE),
  };
}

export function auditPages({ total, limit }: Pick<AuditPage, 'total' | 'limit'>): number {
  return Math.max(1, Math.ceil(total / (limit || AUDIT_PAGE_SIZE)));
}

/** What the details say in words. */
export function auditDetailLines(action: string, details: unknown): string[] {
  if (typeof details !== 'object' || details === null) return [];
  const lines: string[] = [];
  const addNames = (lead: string, member: string) => {
    const list = memberOf(details, member);
    const names = Array.isArray(list) ? list.filter((name) => typeof name === 'string') : [];
    if (names.length > 0) lines.push(`${lead}: ${names.join(', ')}`);
  };

  const change = lookUp(ORGANIZATION_ACTIONS, action);
  if (change) {
    const hotel = memberOf(details, 'hotelName');
    const owner = memberOf(memberOf(details, 'to'), 'name');
    lines.push(`${change}: ${typeof hotel === 'string' ? hotel : 'a hotel'}`);
    if (typeof owner === 'string' && owner) lines.push(`Now in: ${owner}`);
  }
  addNames('Access restored', 'staffRestoredNames');
  addNames('Access removed', 'removedStaffNames');
  const reason = memberOf(details, 'reason');
  if (typeof reason === 'string' && reason.trim()) lines.push(`Reason: ${reason.trim()}`);
  return lines;
}

/** The details as they came, cut to a length that fits on a card. */
export function auditRawDetails(details: unknown): string {
  if (details === undefined || details === null) return '';
  try {
    return JSON.stringify(details).slice(0, 300);
  } catch {
    return '';
  }
}

export function auditActor({ actorType, actorId }: Pick<AuditEntry, 'actorType' | 'actorId'>): string {
  return actorId ? `${actorType} ${actorId.slice(0, 8)}` : actorType;
}

/** Day, year and time all of the phone's own calendar: in India a new year begins before it does in UTC. */
export function auditMoment(createdAt: string): string {
  const instant = instantOf(createdAt);
  if (instant === null) return createdAt || '—';
  const year = toLocalDateString(new Date(instant)).slice(0, 4);
  return `${shortDate(createdAt)} ${year} · ${timeOfDay(createdAt)}`;
}
