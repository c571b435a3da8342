import axios, {
  AxiosError,
  isAxiosError,
  type AxiosInstance,
  type AxiosRequestConfig,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';
import { oneTabAtATime } from '@/core/device/browser-page';
import { authStorage } from '@/core/session/storage';
import { isUnanswered } from './api-error';
import { CONFIG } from './config';

export interface ApiEnvelope<T> {
  data: T;
  message?: string | string[];
  error?: { message?: string };
}

export interface PagedList<T> {
  data: T[];
  total: number;
  page: number;
  limit: number;
  totalPages: number;
}

/** `response` holds the server's answer; without one, `code` and `message` tell a time-out from no connection. */
export type RequestFailure = AxiosError<Partial<ApiEnvelope<unknown>>>;

export type RequestOptions = Pick<
  AxiosRequestConfig,
  'params' | 'headers' | 'data' | 'signal' | 'timeout' | 'responseType' | 'onUploadProgress'
>;

interface TrackedRequest extends InternalAxiosRequestConfig {
  _retry?: boolean;
  /** The stored session that the request was sent under. */
  session?: number;
}

interface TokenPair {
  accessToken: string;
  refreshToken: string;
}

/** Where a client finds the session that it acts for, and keeps it up to date. */
export type SessionStore = Pick<
  typeof authStorage,
  'currentSession' | 'getAccessToken' | 'getRefreshToken' | 'getUserId' | 'updateTokens' | 'clearAuthData'
>;

// A 401 on these is an answer to the user (a wrong password, a rejected code), not an expired session.
const SIGN_IN_PATHS = ['/auth/refresh', '/auth/login', '/auth/guest/'];

let authFailureHandler: (() => void) | undefined;

export function registerAuthFailureHandler(handler: () => void): void {
  authFailureHandler = handler;
}

/**
 * A success that isn't JSON was cut short, or comes from a hotel Wi-Fi's sign-in page: whether the server got the
 * request is as unknown as without any reply.
 */
export function readable(reply: AxiosResponse<unknown>): AxiosResponse<unknown> {
  const { data, config, request } = reply;
  const expectsJson = !config.responseType || config.responseType === 'json';
  if (expectsJson && typeof data === 'string' && data.trim()) {
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config, request);
  }
  return reply;
}

/** A phone doesn't say that it has given up waiting: it calls that a failed connection too. */
export function tellTimeouts(client: AxiosInstance): void {
  const started = new WeakMap<object, number>();
  client.interceptors.request.use((request) => {
    started.set(request, Date.now());
    return request;
  });
  client.interceptors.response.use(undefined, (failure: unknown) => {
    if (isAxiosError(failure) && failure.code === AxiosError.ERR_NETWORK && failure.config?.timeout) {
      const waited = Date.now() - (started.get(failure.config) ?? Date.now());
      if (waited >= failure.config.timeout) failure.code = AxiosError.ECONNABORTED;
    }
    throw failure;
  });
}

export class ApiClient {
  private refreshing: Promise<string> | undefined;
  private readonly client: AxiosInstance;
  private renewal: { of: string; tokens: Promise<TokenPair> } | undefined;

  constructor(private readonly session: SessionStore = authStorage) {
    this.client = axios.create({
      baseURL: CONFIG.API_URL,
      timeout: CONFIG.REQUEST_TIMEOUT_MS,
      headers: { 'Content-Type': 'application/json' },
    });
    tellTimeouts(this.client);
    this.client.interceptors.request.use((request) => this.authorize(request));
    this.client.interceptors.response.use(readable, (failure: unknown) => this.recover(failure));
  }

  async get<T>(path: string, options?: RequestOptions): Promise<ApiEnvelope<T>> {
    return (await this.client.get<ApiEnvelope<T>>(path, options)).data;
  }

  /** A file, which comes without the envelope. */
  async getFile(path: string, options?: RequestOptions): Promise<Blob> {
    return (await this.client.get<Blob>(path, { ...options, responseType: 'blob' })).data;
  }

  async post<T>(path: string, body?: unknown, options?: RequestOptions): Promise<ApiEnvelope<T>> {
    return (await this.client.post<ApiEnvelope<T>>(path, body, options)).data;
  }

  async put<T>(path: string, body?: unknown, options?: RequestOptions): Promise<ApiEnvelope<T>> {
    return (await this.client.put<ApiEnvelope<T>>(path, body, options)).data;
  }

  async patch<T>(path: string, body?: unknown, options?: RequestOptions): Promise<ApiEnvelope<T>> {
    return (await this.client.patch<ApiEnvelope<T>>(path, body, options)).data;
  }

  async delete<T>(path: string, options?: RequestOptions): Promise<ApiEnvelope<T>> {
    return (await this.client.delete<ApiEnvelope<T>>(path, options)).data;
  }

  /** What the server gave for a refresh token that has been used up, if it has been: it takes each only once. */
  async renewed(refreshToken: string): Promise<TokenPair | undefined> {
    return this.renewal?.of === refreshToken ? this.renewal.tokens : undefined;
  }

  private async authorize(request: TrackedRequest): Promise<TrackedRequest> {
    request.session = this.session.currentSession();
    // Left in place, the JSON type would turn an upload into JSON; the transport writes the multipart type.
    if (request.data instanceof FormData) request.headers.delete('Content-Type');

    if (!request.headers.has('Authorization')) {
      const accessToken = await this.session.getAccessToken();
      if (accessToken) request.headers.set('Authorization', `Bearer ${accessToken}`);
    }
    return request;
  }

  private async recover(failure: unknown): Promise<AxiosResponse> {
    if (!isAxiosError(failure) || failure.response?.status !== 401 || !failure.config) throw failure;
    const request: TrackedRequest = failure.config;
    if (request._retry || SIGN_IN_PATHS.some((path) => request.url?.includes(path))) throw failure;
    request._retry = true;

    // Sent again now, it would act for whoever has signed in since.
    if (request.session !== this.session.currentSession()) throw failure;

    const isFirst = !this.refreshing;
    this.refreshing ??= this.refresh().finally(() => (this.refreshing = undefined));
    let accessToken: string;
    try {
      accessToken = await this.refreshing;
    } catch (reason) {
      // Whoever waited must not read that their session has ended when it has not.
      throw isFirst || isUnanswered(reason) ? reason : failure;
    }
    if (!accessToken) throw failure;
    // Those that waited go first.
    if (isFirst) await undefined;
    return this.repeat(request, accessToken);
  }

  private repeat(request: TrackedRequest, accessToken: string): Promise<AxiosResponse> {
    request.headers.set('Authorization', `Bearer ${accessToken}`);
    return this.client.request(request);
  }

  /** Gives the new access token, or an empty text when there is no session left to refresh. */
  private async refresh(): Promise<string> {
    const [tokenBefore, userBefore] = await this.readSession();
    return oneTabAtATime(async () => {
      const [refreshToken, userId] = await this.readSession();
      if (userId !== userBefore) return '';
      if (!refreshToken || !userId) {
        await this.handleAuthFailure(refreshToken);
        return '';
      }
      // Another tab has done it: the server takes each refresh token only once.
      if (refreshToken !== tokenBefore) return (await this.session.getAccessToken()) ?? '';

      this.renewal = { of: refreshToken, tokens: this.requestTokens(refreshToken, userId) };
      const tokens = await this.renewal.tokens;
      const stored = await this.session.updateTokens(tokens, refreshToken);
      return stored ? tokens.accessToken : '';
    }, CONFIG.REQUEST_TIMEOUT_MS);
  }

  private readSession() {
    return Promise.all([this.session.getRefreshToken(), this.session.getUserId()]);
  }

  private async requestTokens(refreshToken: string, userId: string): Promise<TokenPair> {
    try {
      const reply = await axios.post<Partial<ApiEnvelope<Partial<TokenPair>>> | null>(
        `${CONFIG.API_URL}/auth/refresh`,
        {},
        {
          headers: { 'x-user-id': userId, 'x-refresh-token': refreshToken },
          timeout: CONFIG.REQUEST_TIMEOUT_MS,
        },
      );
      const tokens = reply.data?.data;
      if (!tokens?.accessToken || !tokens.refreshToken) {
        throw new AxiosError(
          'The server could not renew your session.',
          AxiosError.ERR_BAD_RESPONSE,
          reply.config,
        );
      }
      return { accessToken: tokens.accessToken, refreshToken: tokens.refreshToken };
    } catch (failure) {
      if (isAxiosError(failure) && failure.response?.status === 401)
        await this.handleAuthFailure(refreshToken);
      throw failure;
    }
  }

  /** Ends the session that `refreshToken` belongs to, unless another has replaced it in the meantime. */
  private async handleAuthFailure(refreshToken: string | null): Promise<void> {
    let ended = true;
    try {
      ended = await this.session.clearAuthData(refreshToken);
    } catch {
      // The server has ended the session, whatever could be deleted: the user must still learn of it.
    }
    if (ended) authFailureHandler?.();
  }
}

export const api = new ApiClient();
