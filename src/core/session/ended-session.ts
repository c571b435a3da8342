import { api, ApiClient, type SessionStore } from '@/core/api/api-client';
import type { AuthData } from './storage';

/** Keeps the tokens of a session that the phone has forgotten for as long as the server has to be told. */
function inMemory({ accessToken, refreshToken, userId }: AuthData): SessionStore {
  let tokens = { accessToken, refreshToken };
  return {
    currentSession: () => 0,
    getAccessToken: async () => tokens.accessToken,
    getRefreshToken: async () => tokens.refreshToken,
    getUserId: async () => userId,
    async updateTokens(next) {
      tokens = next;
      return true;
    },
    // There is nothing left to end on this phone.
    clearAuthData: async () => false,
  };
}

/** A last request for the session, sent while the server still takes its tokens. */
export type LastRequest = (client: ApiClient) => Promise<unknown>;

async function tellServer(session: AuthData, lastRequest?: LastRequest): Promise<void> {
  try {
    const tokens = await api.renewed(session.refreshToken).catch(() => undefined);
    const client = new ApiClient(inMemory({ ...session, ...tokens }));
    await lastRequest?.(client);
    const { sessionId } = session;
    await client.post('/auth/logout', {}, sessionId ? { headers: { 'x-session-id': sessionId } } : undefined);
  } catch {
    // The server forgets the session by itself when its tokens run out.
  }
}

let farewell: Promise<void> = Promise.resolve();

/** Tells the server that a session is over, in the background. */
export function sayGoodbye(session: AuthData, lastRequest?: LastRequest): void {
  farewell = Promise.all([farewell, tellServer(session, lastRequest)]).then(() => undefined);
}

/** Waits until the server has been told of every sign-out so far, or could not be reached. */
export const allGoodbyesSaid = () => farewell;
