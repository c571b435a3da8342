import type { Platform } from '../../../platform/platform';

/** Numbers from 0 to 1 that are the same for the same seed. */
export function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

const MISHAPS = ['lost', 'late', 'reply lost', 'doubled', 'refused', 'cut short', 'Wi-Fi page'] as const;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
const lost = () => new TypeError('Failed to fetch');

/** Puts a hotel's Wi-Fi between the app and the platform: every reply takes a while, and a share of them goes wrong. */
export function badNetwork(platform: Platform, random: () => number, share: number) {
  const send = platform.fetch;
  const underWay = new Set<Promise<unknown>>();
  let isBad = true;
  let hasSession = true;
  /** What happened, for whoever has to find out why a test failed. */
  const log: string[] = [];

  /** The request reaches the platform after `delay`, whoever still waits for its reply. */
  function deliver(request: Request, delay = 0): Promise<Response> {
    const reply = pause(delay).then(() => send(request));
    const end: Promise<unknown> = reply.catch(() => undefined).then(() => underWay.delete(end));
    underWay.add(end);
    return reply;
  }

  async function transfer(request: Request, mishap: (typeof MISHAPS)[number] | undefined): Promise<Response> {
    switch (mishap) {
      case 'lost':
        throw lost();
      case 'late':
        // Goes through after the app has given it up.
        void deliver(request, random() * 100).catch(() => undefined);
        throw lost();
      case 'reply lost':
        await deliver(request);
        throw lost();
      case 'doubled': {
        const replies = await Promise.all([deliver(request.clone()), deliver(request)]);
        return replies[random() < 0.5 ? 0 : 1];
      }
      case 'refused':
        return Response.json({ message: 'Busy. Please try again.' }, { status: random() < 0.5 ? 503 : 429 });
      case 'cut short': {
        const reply = await deliver(request);
        // A refusal is so short that it comes whole.
        if (!reply.ok) return reply;
        const text = await reply.text();
        return new Response(text.slice(0, text.length / 2), reply);
      }
      case 'Wi-Fi page':
        return new Response('<html>Welcome to our hotel</html>');
      default:
        return deliver(request);
    }
  }

  platform.fetch = async (request) => {
    const path = new URL(request.url).pathname.replace('/api/v1', '');
    const mishap = isBad && random() < share ? MISHAPS[Math.floor(random() * MISHAPS.length)] : undefined;
    log.push(`${request.method} ${path}${mishap ? `: ${mishap}` : ''}`);
    await pause(random() * 15);
    if (path === '/auth/login') hasSession = true;
    if (!hasSession && (request.headers.has('Authorization') || path === '/auth/refresh')) {
      return Response.json({ message: 'Please sign in.' }, { status: 401 });
    }
    return transfer(request, mishap);
  };

  return {
    log,
    /** No request is on its way, nor one that the app has given up. */
    isQuiet: () => underWay.size === 0,
    /** The server takes the tokens of this session no more. */
    endSession() {
      log.push('the session ends');
      hasSession = false;
    },
    async recover() {
      isBad = false;
      while (underWay.size > 0) await Promise.all(underWay);
      log.push('the network recovers');
    },
  };
}
