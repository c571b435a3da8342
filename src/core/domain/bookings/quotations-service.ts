import { api } from '../../api/api-client';
import { pathSegment } from '../../api/path-segment';
import { listOf, madeRecordOf, recordOf } from '../../api/replies';
import { quotationGaps, type Quotation, type QuotationPayload, type QuotationStatus } from './quotation';

const pathOf = (id: string) => `/quotations/${pathSegment(id)}`;
const invitationOf = (token: string) => `/quotations/public/invitation/${pathSegment(token)}`;

export const quotationsService = {
  async calculate(body: object): Promise<unknown> {
    return (await api.post<unknown>('/quotations/calculate', body)).data;
  },

  async create(quotation: QuotationPayload): Promise<Quotation> {
    return madeRecordOf((await api.post<Quotation>('/quotations', quotation)).data, quotationGaps);
  },

  /** An agent's own; for the administrator everybody's. */
  async findAll(): Promise<Quotation[]> {
    return listOf((await api.get<Quotation[]>('/quotations')).data, quotationGaps);
  },

  async findOne(id: string): Promise<Quotation> {
    return recordOf((await api.get<Quotation>(pathOf(id))).data, quotationGaps);
  },

  /** Makes a new link, and the one before it stops working. `parseShareResult` reads the reply. */
  async share(id: string, recipientEmail?: string, recipientPhone?: string): Promise<unknown> {
    return (await api.post<unknown>(`${pathOf(id)}/share`, { recipientEmail, recipientPhone })).data;
  },

  async convertToBooking(id: string): Promise<{ message?: string } | null | undefined> {
    return (await api.post<{ message?: string } | null | undefined>(`${pathOf(id)}/convert`)).data;
  },

  async accept(id: string): Promise<unknown> {
    return (await api.post<unknown>(`${pathOf(id)}/accept`)).data;
  },

  async updateStatus(id: string, status: QuotationStatus): Promise<unknown> {
    return (await api.patch<unknown>(`${pathOf(id)}/status`, { status })).data;
  },

  async getPublicInvitation(token: string): Promise<unknown> {
    return (await api.get<unknown>(invitationOf(token))).data;
  },

  async acceptPublicInvitation(token: string): Promise<unknown> {
    return (await api.post<unknown>(`${invitationOf(token)}/accept`)).data;
  },

  async rejectPublicInvitation(token: string, reason: string): Promise<unknown> {
    return (await api.post<unknown>(`${invitationOf(token)}/reject`, { reason })).data;
  },

  async delete(id: string): Promise<unknown> {
    return (await api.delete<unknown>(pathOf(id))).data;
  },
};
