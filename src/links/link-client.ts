import axios, { type AxiosInstance } from 'axios';
import { readable, tellTimeouts } from '@/core/api/api-client';
import { CONFIG } from '@/core/api/config';

/**
 * HTTP for guests who come by a link. It sends nothing of a user who is signed in on the phone, and a refused link
 * doesn't end their session.
 */
export function createLinkClient(): AxiosInstance {
  const client = axios.create({
    baseURL: CONFIG.API_URL,
    timeout: CONFIG.REQUEST_TIMEOUT_MS,
    withCredentials: false,
  });
  tellTimeouts(client);
  client.interceptors.response.use(readable);
  return client;
}
