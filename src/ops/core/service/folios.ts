import { api } from '@/core/api/api-client';
import { listOf, pageOf, recordOf } from '@/core/api/replies';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import { checkDates } from './frame';
import {
  dailyReportGaps,
  nightAuditGaps,
  type DailyReportRow,
  type NightAuditPreview,
  type NightAuditRun,
} from '../records/business-day';
import {
  folioDetailGaps,
  invoiceGaps,
  type Folio,
  type FolioDetail,
  type FolioInvoice,
  type FolioPayment,
} from '../records/folio';
import type { OpsPage } from '../records/page';
import type { PropertySettings, PropertySettingsPayload } from '../records/settings';

/** The property's money and the end of its day. */
export const folioOperations = {
  async recordFolioPayment(propertyId: string, folioId: string, payment: FolioPayment): Promise<unknown> {
    return (await api.post<unknown>(opsUrl(propertyId, `/folios/${pathId(folioId)}/payments`), payment)).data;
  },

  async folios(propertyId: string, status: Folio['status'] = 'open', page = 1): Promise<OpsPage<Folio>> {
    const params = { status, page };
    const { data } = await api.get<OpsPage<Folio>>(opsUrl(propertyId, '/folios'), { params });
    return pageOf(data, params, 50, {});
  },

  async folio(propertyId: string, folioId: string): Promise<FolioDetail> {
    const { data } = await api.get<FolioDetail>(opsUrl(propertyId, `/folios/${pathId(folioId)}`));
    return recordOf(data, folioDetailGaps);
  },

  async invoice(propertyId: string, invoiceId: string): Promise<FolioInvoice> {
    const { data } = await api.get<FolioInvoice>(opsUrl(propertyId, `/invoices/${pathId(invoiceId)}`));
    return recordOf(data, invoiceGaps);
  },

  async dailyReport(propertyId: string, from: string, to: string): Promise<DailyReportRow[]> {
    checkDates('Invalid date range', from, to);
    const url = opsUrl(propertyId, '/reports/daily');
    return listOf((await api.get<DailyReportRow[]>(url, { params: { from, to } })).data, dailyReportGaps);
  },

  async nightAuditPreview(propertyId: string): Promise<NightAuditPreview> {
    const { data } = await api.get<NightAuditPreview>(opsUrl(propertyId, '/night-audit'));
    return recordOf(data, nightAuditGaps);
  },

  async nightAuditHistory(propertyId: string, limit = 10): Promise<NightAuditRun[]> {
    const url = opsUrl(propertyId, '/night-audit/history');
    return listOf((await api.get<NightAuditRun[]>(url, { params: { limit } })).data, {});
  },

  /**
   * Closes whatever business date is open when the request arrives. Read the preview again after every failure: the
   * day may have been closed, and a repeat would close the next one.
   */
  async runNightAudit(propertyId: string, confirmSameDay = false): Promise<{ businessDate: string }> {
    const body = confirmSameDay ? { confirmSameDay } : {};
    return (await api.post<{ businessDate: string }>(opsUrl(propertyId, '/night-audit/run'), body)).data;
  },

  async settings(propertyId: string): Promise<PropertySettings> {
    return recordOf((await api.get<PropertySettings>(opsUrl(propertyId, '/settings'))).data, {});
  },

  async saveSettings(propertyId: string, settings: PropertySettingsPayload): Promise<unknown> {
    return (await api.put<unknown>(opsUrl(propertyId, '/settings'), settings)).data;
  },
};
