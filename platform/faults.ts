/** What goes wrong with the next requests that match. */
export interface Fault {
  /** Any method when left out. */
  method?: string;
  /** A path under /api/v1 where "*" stands for any text, such as "/hotels/*"; every path when left out. */
  path?: string;
  /** For how many requests, 1 when left out. */
  times?: number;
  /** Answer this failure and do nothing. */
  status?: number;
  message?: string;
  /** Answer only after so many milliseconds. */
  delay?: number;
  /** Answer only once this is over; for tests that run in the platform's own process. */
  wait?: () => Promise<void>;
  /** Lose the request before the platform gets it, or the reply after the work is done. */
  lose?: 'request' | 'reply';
}

export class Faults {
  private waiting: (Fault & { times: number })[] = [];

  add(fault: Fault): void {
    this.waiting.push({ ...fault, times: fault.times ?? 1 });
  }

  clear(): void {
    this.waiting = [];
  }

  take(request: Request): Fault | undefined {
    const path = new URL(request.url).pathname.replace(/^\/api\/v1/, '');
    const fault = this.waiting.find(
      (one) =>
        (!one.method || one.method.toUpperCase() === request.method) &&
        (!one.path || matches(one.path, path)),
    );
    if (fault) fault.times -= 1;
    this.waiting = this.waiting.filter(({ times }) => times > 0);
    return fault;
  }
}

function matches(pattern: string, path: string): boolean {
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(path);
}
