import type { AxiosInstance } from 'axios';
import { api, type ApiClient } from '@/core/api/api-client';
import { CONFIG } from '@/core/api/config';
import { memberOf } from '@/core/domain/look-up';
import { createLinkClient } from '../link-client';
import { InvalidQuoteLinkError, isQuoteToken } from '../link-token-rules';
import { normalizeQuote, type SharedQuote } from './shared-quote-rules';

function pathOf(token: string): string {
  if (!isQuoteToken(token)) throw new InvalidQuoteLinkError();
  return `/quotations/public/invitation/${token.toLowerCase()}`;
}

/** Replies come bare or in an envelope, and may name the record. */
function quoteOf(reply: unknown): SharedQuote {
  const isEnvelope = memberOf(reply, 'success') !== undefined && memberOf(reply, 'data') !== undefined;
  const content = isEnvelope ? memberOf(reply, 'data') : reply;
  const quote = normalizeQuote(memberOf(content, 'quotation') ?? content);
  if (!quote) throw new Error('The quotation could not be read.');
  return quote;
}

export function createSharedQuoteService(
  publicClient: Pick<AxiosInstance, 'get' | 'post'>,
  signedInClient: Pick<ApiClient, 'post'>,
) {
  return {
    async get(token: string): Promise<SharedQuote> {
      return quoteOf((await publicClient.get<unknown>(pathOf(token))).data);
    },

    async accept(token: string): Promise<SharedQuote> {
      return quoteOf((await publicClient.post<unknown>(`${pathOf(token)}/accept`, {})).data);
    },

    async decline(token: string): Promise<SharedQuote> {
      const body = { reason: 'Declined by customer in the Talvor app' };
      return quoteOf((await publicClient.post<unknown>(`${pathOf(token)}/reject`, body)).data);
    },

    /** Saves the quotation to the account of the signed-in user. */
    async claim(token: string): Promise<SharedQuote> {
      return quoteOf((await signedInClient.post<unknown>(`${pathOf(token)}/claim`)).data);
    },

    /** The printable quotation. */
    previewUrl(token: string): string {
      return `${CONFIG.API_URL}${pathOf(token)}/preview`;
    },
  };
}

export const sharedQuoteService = createSharedQuoteService(createLinkClient(), api);
