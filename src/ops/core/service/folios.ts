import { listOf, pageOf, recordOf } from '@/core/api/replies';
import { pathId } from '@/core/domain/uuid';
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
import { checkDates, opsApi } from './frame';

/** The property's money and the end of its day. */
export const folioOperations = {
  async recordFolioPayment(propertyId: string, folioId: string, payment: FolioPayment): Promise<unknown> {
    return opsApi.post(propertyId, `/folios/${pathId(folioId)}/payments`, payment);
  },

  async folios(propertyId: string, status: Folio['status'] = 'open', page = 1): Promise<OpsPage<Folio>> {
    const params = { status, page };
    const data = await opsApi.get<OpsPage<Folio>>(propertyId, '/folios', params);
    return pageOf(data, params, 50, {});
  },

  async folio(propertyId: string, folioId: string): Promise<FolioDetail> {
    const data = await opsApi.get<FolioDetail>(propertyId, `/folios/${pathId(folioId)}`);
    return recordOf(data, folioDetailGaps);
  },

  async invoice(propertyId: string, invoiceId: string): Promise<FolioInvoice> {
    const data = await opsApi.get<FolioInvoice>(propertyId, `/invoices/${pathId(invoiceId)}`);
    return recordOf(data, invoiceGaps);
  },

  async dailyReport(propertyId: string, from: string, to: string): Promise<DailyReportRow[]> {
    checkDates('Invalid date range', from, to);
    return listOf(
      await opsApi.get<DailyReportRow[]>(propertyId, '/reports/daily', { from, to }),
      dailyReportGaps,
    );
  },

  async nightAuditPreview(propertyId: string): Promise<NightAuditPreview> {
    const data = await opsApi.get<NightAuditPreview>(propertyId, '/night-audit');
    return recordOf(data, nightAuditGaps);
  },

  async nightAuditHistory(propertyId: string, limit = 10): Promise<NightAuditRun[]> {
    return listOf(await opsApi.get<NightAuditRun[]>(propertyId, '/night-audit/history', { limit }), {});
  },

  /**
   * Closes whatever business date is open when the request arrives. Read the preview again after every failure: the
   * day may have been closed, and a repeat would close the next one.
   */
  async runNightAudit(propertyId: string, confirmSameDay = false): Promise<{ businessDate: string }> {
    const body = confirmSameDay ? { confirmSameDay } : {};
    return opsApi.post<{ businessDate: string }>(propertyId, '/night-audit/run', body);
  },

  async settings(propertyId: string): Promise<PropertySettings> {
    return recordOf(await opsApi.get<PropertySettings>(propertyId, '/settings'), {});
  },

  async saveSettings(propertyId: string, settings: PropertySettingsPayload): Promise<unknown> {
    return opsApi.put(propertyId, '/settings', settings);
  },
};
