import { Emitter, nativeModule, type Native } from './native-module';

const WINDOW = { width: 390, height: 844, scale: 3, fontScale: 1, densityDpi: 480 };
const BOX = [0, 0, WINDOW.width, 50] as const;

/** What the phone's own modules of React Native say of it. All others exist and do nothing. */
const CONSTANTS: Record<string, object> = {
  PlatformConstants: {
    isTesting: false,
    reactNativeVersion: { major: 0, minor: 86, patch: 3, prerelease: null },
    Version: 35,
    Release: '15',
    uiMode: 'normal',
  },
  DeviceInfo: {
    Dimensions: {
      window: WINDOW,
      screen: WINDOW,
      windowPhysicalPixels: WINDOW,
      screenPhysicalPixels: WINDOW,
    },
    isEdgeToEdge: true,
  },
  SourceCode: { scriptURL: 'file:///app' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'en_IN' },
  StatusBarManager: { HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 },
  AppState: { initialAppState: 'active' },
  DialogManagerAndroid: {
    buttonClicked: 'buttonClicked',
    dismissed: 'dismissed',
    buttonPositive: -1,
    buttonNegative: -2,
    buttonNeutral: -3,
  },
};

// The app asks for these and does without them.
const ABSENT = new Set([
  ...['ExceptionsManager', 'LogBox', 'RedBox', 'DevSettings', 'DevMenu', 'BugReporting', 'HeapCapture'],
  ...['FuseboxInspector', 'ReactDevToolsSettingsManager', 'ReactDevToolsRuntimeSettingsModule'],
  ...['NativePerformanceCxx', 'NativeIntersectionObserverCxx', 'NativeMutationObserverCxx'],
  ...['JSCSamplingProfiler', 'FrameRateLogger', 'JSDevSupport', 'NativeUnimoduleProxy'],
]);

export interface Drawn {
  tag: number;
  viewName: string;
  props: Record<string, unknown>;
  children: Drawn[];
  instanceHandle: unknown;
}

export type Send = (
  method: string,
  url: string,
  id: number,
  headers: [string, string][],
  data: { string?: string } | null,
) => void;

interface Hands {
  clock: {
    now: () => number;
    after: (ms: number, action: () => void) => void;
  };
  send: Send;
  /** The secure storage. */
  stored: Map<string, string>;
  onFailure: (failure: unknown) => void;
  onDrawn: (nodes: Drawn[]) => void;
}

/** Everything that an Android phone gives the app's script beside the language itself. */
export function nativeSide({ clock, send, stored, onFailure, onDrawn }: Hands) {
  let handleEvent: (target: unknown, type: string, event: object) => void = () => {};
  const callable: Record<string, () => Record<string, (...args: unknown[]) => unknown>> = {};

  const reactNative: Record<string, Native> = {
    AppState: { getCurrentAppState: (tell: (state: object) => void) => tell({ app_state: 'active' }) },
    IntentAndroid: { getInitialURL: async () => null },
    AccessibilityInfo: new Proxy({}, { get: () => (tell: (isOn: boolean) => void) => tell(false) }),
    Networking: { sendRequest: send },
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => false, has: () => true }),
    NativeMicrotasksCxx: {
      queueMicrotask: (work: () => void) => void Promise.resolve().then(work).catch(onFailure),
    },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (work: (deadline: object) => void) =>
        clock.after(1, () => work({ timeRemaining: () => 50, didTimeout: false })),
    },
    NativeDOMCxx: { getBoundingClientRect: () => BOX, getParentNode: () => null, getChildNodes: () => [] },
  };

  const expo: Record<string, Native> = {
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => stored.get(key) ?? null,
      setValueWithKeyAsync: async (value: string, key: string) => void stored.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void stored.delete(key),
    },
    ExponentConstants: {
      manifest: JSON.stringify({ name: 'Talvor', slug: 'talvor', scheme: 'zizavazuraza' }),
      executionEnvironment: 'bare',
      statusBarHeight: 24,
    },
    ExpoCrypto: { randomUUID: () => crypto.randomUUID() },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: async () => ({ granted: false }),
      requestPermissionsAsync: async () => ({ granted: false }),
    },
    ExpoNotificationsEmitter: { getLastNotificationResponse: () => null },
    ExpoLinking: { getLinkingURL: () => null },
    FileSystem: { cacheDirectory: 'file:///cache/', documentDirectory: 'file:///documents/' },
  };

  const known = new Map<string, unknown>();
  const once = (name: string, make: () => unknown) => {
    if (!known.has(name)) known.set(name, make());
    return known.get(name);
  };
  const reactNativeModule = (name: string) =>
    ABSENT.has(name) || name.startsWith('Ex') || name.startsWith('EX')
      ? null
      : once(name, () => nativeModule(reactNative[name] ?? {}, CONSTANTS[name]));
  const expoModule = (name: string) =>
    /Go$|Observe|Metrics|Dev|Updates/.test(name)
      ? undefined
      : once(`expo ${name}`, () => nativeModule(Object.assign(new Emitter(), expo[name])));

  const sizes = new Set<number>();
  /** A view that asks for its size gets one. */
  function layOut(node: Drawn) {
    if (!sizes.has(node.tag)) {
      sizes.add(node.tag);
      const tell = (type: string, event: object) =>
        clock.after(1, () => handleEvent(node.instanceHandle, type, event));
      const frame = { x: 0, y: 0, width: WINDOW.width, height: WINDOW.height };
      if (node.viewName === 'RNCSafeAreaProvider') {
        tell('topInsetsChange', { insets: { top: 24, right: 0, bottom: 24, left: 0 }, frame });
      }
      if (node.props.onLayout) tell('topLayout', { layout: { ...frame, height: 60 } });
    }
    node.children.forEach(layOut);
  }

  const cloned = (node: Drawn, props = {}, children = node.children): Drawn => ({
    ...node,
    props: { ...node.props, ...props },
    children: [...children],
  });
  const renderer = {
    createNode: (tag: number, viewName: string, _root: number, props: object, instanceHandle: unknown) => ({
      tag,
      viewName,
      props: { ...props },
      children: [],
      instanceHandle,
    }),
    cloneNode: (node: Drawn) => cloned(node),
    cloneNodeWithNewChildren: (node: Drawn, children: Drawn[] = []) => cloned(node, {}, children),
    cloneNodeWithNewProps: (node: Drawn, props: object) => cloned(node, props),
    cloneNodeWithNewChildrenAndProps: (node: Drawn, props: object, children: Drawn[]) =>
      cloned(node, props, children),
    appendChild(parent: Drawn, child: Drawn) {
      parent.children.push(child);
      return parent;
    },
    createChildSet: () => [],
    appendChildToSet: (set: Drawn[], child: Drawn) => void set.push(child),
    completeRoot(_root: number, nodes: Drawn[]) {
      onDrawn(nodes);
      nodes.forEach(layOut);
    },
    registerEventHandler(handler: typeof handleEvent) {
      handleEvent = handler;
    },
    measure: (_node: Drawn, tell: (...box: number[]) => void) => tell(...BOX, 0, 0),
    measureInWindow: (_node: Drawn, tell: (...box: number[]) => void) => tell(...BOX),
    measureLayout: (_node: Drawn, _from: Drawn, _fail: unknown, tell: (...box: number[]) => void) =>
      tell(...BOX),
    unstable_getCurrentEventPriority: () => 16,
    unstable_DefaultEventPriority: 16,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 4,
    unstable_IdleEventPriority: 536870912,
    findNodeAtPoint() {},
    setNativeProps() {},
    dispatchCommand() {},
    sendAccessibilityEvent() {},
  };

  const byName = (find: (name: string) => unknown) =>
    new Proxy({}, { get: (_, name) => (typeof name === 'string' ? find(name) : undefined), has: () => true });
  return {
    globals: {
      RN$Bridgeless: true,
      RN$enableMicrotasksInReact: true,
      RN$registerCallableModule: (name: string, module: (typeof callable)[string]) =>
        (callable[name] = module),
      RN$handleException(failure: unknown) {
        onFailure(failure);
        return true;
      },
      HermesInternal: {
        hasPromise: () => true,
        enablePromiseRejectionTracker() {},
        getRuntimeProperties: () => ({}),
      },
      nativePerformanceNow: clock.now,
      nativeLoggingHook: (text: string, level: number) => level >= 2 && onFailure(text),
      __turboModuleProxy: reactNativeModule,
      nativeModuleProxy: byName(reactNativeModule),
      nativeFabricUIManager: renderer,
      expo: {
        EventEmitter: Emitter,
        SharedObject: class extends Emitter {},
        SharedRef: class extends Emitter {},
        NativeModule: class extends Emitter {},
        modules: byName(expoModule),
        getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
      },
    },
    call: (module: string, method: string, ...args: unknown[]) => callable[module]?.()[method]?.(...args),
    press: (node: Drawn) => handleEvent(node.instanceHandle, 'topClick', {}),
  };
}
