import axios, { type AxiosAdapter } from 'axios';
import { api } from '@/core/api/api-client';
import { CONFIG } from '@/core/api/config';

export const captured = {
  /** Each request as "METHOD /path?query", followed by its JSON body when it has one. */
  requests: [] as string[],
  /** The `data` of the next replies. */
  data: undefined as unknown,
};

const adapter: AxiosAdapter = async (request) => {
  // Parsed as a browser would, which resolves "." and "..".
  const address = new URL(axios.getUri(request)).href.replace(CONFIG.API_URL, '');
  const body: unknown = request.data;
  captured.requests.push(
    [request.method?.toUpperCase(), address, body].filter((part) => part !== undefined).join(' '),
  );
  return { status: 200, statusText: 'OK', headers: {}, config: request, data: { data: captured.data } };
};

// A client copies the defaults when it is made: the app's own is there already, later ones get this adapter too.
axios.defaults.adapter = adapter;
api['client'].defaults.adapter = adapter;
