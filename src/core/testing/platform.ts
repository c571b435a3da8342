import { act, waitFor } from '@testing-library/react-native';
import axios, { AxiosError, getAdapter, type AxiosAdapter } from 'axios';
import { api } from '@/core/api/api-client';
import type { FormFile } from '@/core/device/form-file';
import type { Fault } from '../../../platform/faults';
import { createPlatform, type Platform } from '../../../platform/platform';

let current: Platform | undefined;
let connection = new AbortController();
/** What the platform has not answered yet. */
let underway = new Set<Request>();

/** Nothing is sent while `work` runs, and what was sent before gets no answer any more. */
export async function withoutConnection(work: () => Promise<void>): Promise<void> {
  connection.abort(new TypeError('Failed to fetch'));
  await work();
  connection = new AbortController();
}

/** Rejects once the caller gives up, as a real fetch does, however long the platform takes. */
async function fetchInProcess(input: RequestInfo | URL, init?: RequestInit): Promise<Response> {
  const request = new Request(input, init);
  if (!current) throw new TypeError('Failed to fetch');
  const signal = AbortSignal.any([request.signal, connection.signal]);
  signal.throwIfAborted();
  const requests = underway.add(request);
  let giveUp = () => {};
  const givenUp = new Promise<never>((_, reject) => {
    giveUp = () => reject(signal.reason);
    signal.addEventListener('abort', giveUp);
  });
  try {
    return await Promise.race([current.fetch(request), givenUp]);
  } finally {
    requests.delete(request);
    signal.removeEventListener('abort', giveUp);
  }
}

// Axios' own adapter does all but the sending, so replies and failures are just what the app gets.
const adapter: AxiosAdapter = async (config) => {
  const send = getAdapter('fetch', { ...config, env: { fetch: fetchInProcess } });
  // The transport writes the type of a form itself, with its boundary.
  if (config.data instanceof FormData) config.headers.delete('Content-Type');
  try {
    return await send(config);
  } catch (error) {
    // The app's transport on a phone and in a browser calls a time-out by this code.
    if (error instanceof AxiosError && error.code === AxiosError.ETIMEDOUT) {
      error.code = AxiosError.ECONNABORTED;
    }
    throw error;
  }
};

// A client copies the defaults when it is made: the app's own is there already, later ones get this adapter too.
axios.defaults.adapter = adapter;
api['client'].defaults.adapter = adapter;

// On a phone a form takes a file by its address; here its content is that address.
const append = FormData.prototype.append as (...part: unknown[]) => void;
FormData.prototype.append = function (this: FormData, ...part: unknown[]) {
  const [name, file] = part as [string, Partial<FormFile>];
  if (file.uri === undefined) append.apply(this, part);
  else append.call(this, name, new Blob([file.uri], { type: file.type }), file.name);
};

/** A fresh platform that answers every request of the app from now on, in this process. */
export function startPlatform(options?: Parameters<typeof createPlatform>[0]): Platform {
  const platform = createPlatform(options);
  const ask = platform.act;
  // The screens go on while a colleague is at work.
  platform.act = (...request) => act(() => ask(...request));
  current = platform;
  underway = new Set();
  return platform;
}

/** An answer that the platform holds back until the test lets it come. */
export function lateAnswer(platform: Platform, fault: Fault) {
  let isAsked = false;
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  platform.fault({
    ...fault,
    wait() {
      isAsked = true;
      return released;
    },
  });
  return {
    /** Waits until the app waits for it. */
    asked: () => waitFor(() => expect(isAsked).toBe(true)),
    /** Lets it come, and waits until it has done all that it does. */
    async comes() {
      release();
      do {
        await waitFor(() => expect(underway.size).toBe(0));
        await act(() => new Promise((resolve) => setTimeout(resolve, 20)));
      } while (underway.size > 0);
    },
  };
}

/** Like `platform.fault`, but from the next change on: what is read before it, as by its own check, still goes well. */
export function faultAfterChange(platform: Platform, fault: Fault): void {
  const { fetch } = platform;
  platform.fetch = async (request) => {
    const reply = await fetch(request);
    if (request.method !== 'GET') {
      platform.fetch = fetch;
      platform.fault(fault);
    }
    return reply;
  };
}
