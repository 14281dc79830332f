/**
 * What the native shell's plugins put into the page, and nothing of them is there in a browser. All code
 * reaches them through `native()`, so that a test fakes a phone by faking these globals.
 */
export interface NativePlugins {
  /** The native shell itself. */
  cordova?: {
    InAppBrowser?: InAppBrowserPlugin;
    plugins?: { notification?: { badge?: BadgePlugin } };
    /** Where this app's files lie. */
    file?: { applicationStorageDirectory: string };
  };
  /** The device's information. */
  device?: { platform: string; uuid?: string };
  /** Its identifier is null until the device has reported ready. */
  appInfo?: { identifier: string | null };
  splashscreen?: { show(): void; hide(): void };
  statusBar?: StatusBar;
  camera?: CameraPlugin;
  requestFileSystem?: (
    type: number,
    size: number,
    success: (fileSystem: NativeFileSystem) => void,
    failure: (error: unknown) => void,
  ) => void;
  resolveLocalFileSystemURL?: (
    url: string,
    success: (entry: NativeFile & { toURL(): string }) => void,
    failure: (error: unknown) => void,
  ) => void;
  deeplinks?: DeeplinksPlugin;
  push?: PushPlugin;
}

export interface InAppBrowserPlugin {
  open(url: string, target: string, options?: string): NativeBrowser;
}

export interface NativeBrowser {
  addEventListener(event: string, listener: (event: { url?: string }) => void): void;
  removeEventListener(event: string, listener: (event: { url?: string }) => void): void;
  close(): void;
}

export interface StatusBar {
  /** A browser has a bar of the same name, without this. */
  setBackgroundColor?(color: string): void;
}

/** The number on the app's icon. */
export interface BadgePlugin {
  set(count: number): void;
  clear(): void;
  hasPermission(tell: (isGranted: boolean) => void): void;
  /** With `autoClear` the number goes when the app is opened. */
  configure(options: { autoClear?: boolean }): void;
}

export interface CameraPlugin {
  getPicture(
    success: (picture: string) => void,
    failure: (reason: string) => void,
    options: Record<string, unknown>,
  ): void;
}

export interface NativeFileSystem {
  root: NativeDirectory;
}

export interface NativeDirectory {
  getFile(
    name: string,
    options: { create: boolean },
    success: (file: NativeFile) => void,
    failure: (error: unknown) => void,
  ): void;
}

export interface NativeFile {
  file(success: (file: Blob) => void, failure: (error: unknown) => void): void;
  createWriter(success: (writer: NativeWriter) => void, failure: (error: unknown) => void): void;
}

export interface NativeWriter {
  onwriteend: (() => void) | null;
  onerror: ((error: unknown) => void) | null;
  truncate(size: number): void;
  write(content: Blob): void;
}

/** A link from outside of the app that one of its paths fits. */
export interface DeeplinkMatch {
  /** What the path was registered with. */
  $route: unknown;
  $args: Record<string, string | undefined>;
  $link: { url: string };
}

export interface DeeplinksPlugin {
  route(
    routes: Record<string, unknown>,
    matched: (match: DeeplinkMatch) => void,
    unmatched: (match: Pick<DeeplinkMatch, '$link'>) => void,
  ): void;
}

/** The push service. */
export interface PushPlugin {
  initialize(appId: string): void;
  Notifications: {
    addEventListener(event: 'click', listener: () => void): void;
    requestPermission(): Promise<boolean>;
  };
  /** The id under which the service knows this phone; nothing before it has answered. */
  User: { pushSubscription: { getIdAsync(): Promise<string | null> } };
}

interface Globals extends Omit<NativePlugins, 'appInfo' | 'splashscreen' | 'statusBar' | 'camera'> {
  statusbar?: StatusBar;
  IonicDeeplink?: DeeplinksPlugin;
  /** The plugin's global `OneSignal` holds its classes; the running service is this one. */
  plugins?: { OneSignal?: PushPlugin };
  navigator: Navigator & Pick<NativePlugins, 'appInfo' | 'splashscreen' | 'camera'>;
}

/** What was put into the page. An element whose id is that name answers to `window.NAME`, too: that is none. */
function own<K extends keyof Globals>(name: K): Globals[K] | undefined {
  return Object.hasOwn(window, name) ? (window as unknown as Globals)[name] : undefined;
}

/** Read afresh on each call: the plugins arrive after the page. */
export function native(): NativePlugins {
  const { appInfo, splashscreen, camera } = navigator as Globals['navigator'];
  return {
    cordova: own('cordova'),
    device: own('device'),
    requestFileSystem: own('requestFileSystem')?.bind(window),
    resolveLocalFileSystemURL: own('resolveLocalFileSystemURL')?.bind(window),
    deeplinks: own('IonicDeeplink'),
    push: own('plugins')?.OneSignal,
    statusBar: own('statusbar'),
    appInfo,
    splashscreen,
    camera,
  };
}

/** True in a phone build, false in a browser. */
export function isNative(): boolean {
  return !!native().cordova;
}
