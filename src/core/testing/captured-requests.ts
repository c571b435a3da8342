// Import this before the API client: the client takes the transport as it stands when it is made.
import axios from 'axios';
import { CONFIG } from '../api/config';

export const captured = {
  /** Each request as "METHOD /path?query", followed by its JSON body when it has one. */
  requests: [] as string[],
  /** The `data` of the next replies. */
  data: undefined as unknown,
};

axios.defaults.adapter = async (request) => {
  // Parsed as a browser would, which resolves "." and "..".
  const address = new URL(axios.getUri(request)).href.replace(CONFIG.API_URL, '');
  const body: unknown = request.data;
  captured.requests.push(
    [request.method?.toUpperCase(), address, body].filter((part) => part !== undefined).join(' '),
  );
  return { status: 200, statusText: 'OK', headers: {}, config: request, data: { data: captured.data } };
};
