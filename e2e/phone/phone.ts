import vm from 'node:vm';
import { nativeSide, type Drawn, type Send } from './native-side';

const HOST = /^https?:\/\/[^/]+/;
const STEP = 150;

interface PhoneOptions {
  /** The app's bundle for Android. */
  script: vm.Script;
  fetch: (request: Request) => Promise<Response>;
  stored: Record<string, string>;
}

/** Runs the app as a phone does, with a clock of its own: minutes pass at once. */
export async function startPhone({ script, fetch, stored }: PhoneOptions) {
  let now = 0;
  let lastTimer = 0;
  const timers = new Map<number, { at: number; every?: number; work: () => void }>();
  let drawn: Drawn[] = [];
  let failures: unknown[] = [];
  let requests = 0;

  const onFailure = (failure: unknown) => void failures.push(failure);
  function setTimer(work: (...args: unknown[]) => void, ms: number, args: unknown[], repeats = false) {
    const delay = Math.max(repeats ? 1 : 0, Number(ms) || 0);
    lastTimer += 1;
    timers.set(lastTimer, { at: now + delay, every: repeats ? delay : undefined, work: () => work(...args) });
    return lastTimer;
  }
  const clear = (timer: number) => void timers.delete(timer);
  type Work = (...args: unknown[]) => void;

  const send: Send = (method, url, id, headers, data) => {
    const emit = (event: string, ...args: unknown[]) =>
      phone.call('RCTDeviceEventEmitter', 'emit', event, [id, ...args]);
    const answer = async () => {
      requests += 1;
      try {
        const body = method === 'GET' ? undefined : data?.string;
        const reply = await fetch(
          new Request(url.replace(HOST, 'http://platform'), { method, headers, body }),
        );
        emit('didReceiveNetworkResponse', reply.status, Object.fromEntries(reply.headers), url);
        emit('didReceiveNetworkData', await reply.text());
        emit('didCompleteNetworkResponse', null, false);
      } catch (failure) {
        emit('didCompleteNetworkResponse', String(failure), false);
      }
      requests -= 1;
    };
    void answer();
  };

  const phone = nativeSide({
    clock: { now: () => now, after: (ms, work) => void setTimer(work, ms, []) },
    send,
    stored: new Map(Object.entries(stored)),
    onFailure,
    onDrawn: (nodes) => (drawn = nodes),
  });

  async function pass(ms: number) {
    const end = now + ms;
    for (;;) {
      // What has been promised comes before the next timer.
      await new Promise(setImmediate);
      const next = [...timers].sort(([, one], [, other]) => one.at - other.at)[0];
      if (!next || next[1].at > end) break;
      const [id, timer] = next;
      now = Math.max(now, timer.at);
      if (timer.every) timer.at = now + timer.every;
      else clear(id);
      try {
        timer.work();
      } catch (failure) {
        onFailure(failure);
      }
    }
    now = end;
  }

  /** Until nothing is loading and what has come has been drawn. */
  async function settle() {
    for (let step = 0; step < 12; step += 1) {
      await pass(STEP);
      while (requests > 0) await new Promise((resume) => setTimeout(resume, 1));
    }
  }

  const context = vm.createContext({
    ...phone.globals,
    TextEncoder,
    setTimeout: (work: Work, ms: number, ...args: unknown[]) => setTimer(work, ms, args),
    setInterval: (work: Work, ms: number, ...args: unknown[]) => setTimer(work, ms, args, true),
    setImmediate: (work: Work, ...args: unknown[]) => setTimer(work, 0, args),
    requestAnimationFrame: (work: (time: number) => void) => setTimer(() => work(now), 16, []),
    clearTimeout: clear,
    clearInterval: clear,
    clearImmediate: clear,
    cancelAnimationFrame: clear,
  });
  vm.runInContext('globalThis.global = globalThis.window = globalThis.self = globalThis', context);
  script.runInContext(context);
  if (failures.length) throw failures[0];
  phone.call('AppRegistry', 'runApplication', 'main', { rootTag: 11, initialProps: {}, fabric: true });
  await settle();

  return {
    async open(address: string) {
      phone.call('RCTDeviceEventEmitter', 'emit', 'url', { url: address });
      await settle();
    },
    async back() {
      phone.call('RCTDeviceEventEmitter', 'emit', 'hardwareBackPress');
      await pass(500);
    },
    async press(text: string) {
      const [button] = all(drawn).filter((node) => node.props.onClick && textOf(node).includes(text));
      if (!button) throw new Error(`There is no "${text}" to press.`);
      phone.press(button);
      await settle();
    },
    text: () => drawn.map(textOf).join(' '),
    /** What went wrong since it was asked last. */
    takeFailures() {
      const loose = drawn.flatMap((node) => outsideText(node)).map((text) => `Outside <Text>: ${text}`);
      const all = [...failures, ...loose];
      failures = [];
      return all.map((failure) =>
        failure instanceof Object && 'stack' in failure ? String(failure.stack) : String(failure),
      );
    },
  };
}

const all = (nodes: Drawn[]): Drawn[] => nodes.flatMap((node) => [node, ...all(node.children)]);

const textOf = ({ viewName, props, children }: Drawn): string =>
  viewName === 'RCTRawText' ? String(props.text) : children.map(textOf).join(' ');

function outsideText(node: Drawn, isInside = false): unknown[] {
  if (node.viewName === 'RCTRawText') return isInside ? [] : [node.props.text];
  return node.children.flatMap((child) => outsideText(child, isInside || node.viewName.endsWith('Text')));
}
