import type { DesktopOptions } from '../runtime.ts'
import { machineFlags } from './machine-flags.mjs'

type FlagOptions = Pick<DesktopOptions, 'id' | 'host' | 'size' | 'automated' | 'headless'>

export function browserFlags(options: FlagOptions, userDataDir: string, port: number) {
  const { id, host, size } = options
  return [
    `--app=http://${host}/`,
    // A fixed name for a port that changes keeps what the page stores.
    `--host-resolver-rules=MAP ${host}:80 127.0.0.1:${port}`,
    '--remote-debugging-pipe',
    `--user-data-dir=${userDataDir}`,
    `--window-size=${size.width},${size.height}`,
    `--class=${id}`,
    // Hides the bar that warns about unusual flags.
    '--test-type',
    // Without this the address of a link under the pointer covers the window's lower left corner.
    '--force-app-mode',
    // In that mode the browser's own print dialog saves no PDF. The system's does.
    '--disable-print-preview',
    // Dark from the first frame, before the page has painted.
    '--force-dark-mode',
    // The system's key store may ask for its password and hold up the first page.
    '--password-store=basic',
    '--use-mock-keychain',
    // What the page keeps is written down a second later, and a window that is killed loses nothing.
    // Without this a window that was just opened may wait for minutes.
    '--enable-aggressive-domstorage-flushing',
    // React makes a few errors as it loads. With a debugger attached the browser finds out where each
    // of them stands in its script, and without this reads the whole script a second time for it. With
    // room for what a start makes, it collects no garbage meanwhile.
    '--js-flags=--no-enable-lazy-source-positions,--min-semi-space-size=16',
    // One page in one window: no process for the next site or for the network alone, and scripts
    // loaded the way that uses what the browser keeps of them already compiled.
    '--disable-features=SpareRendererForSitePerProcess,BackgroundResourceFetch',
    '--enable-features=NetworkServiceInProcess2',
    // On Windows a browser that an administrator starts would start itself anew, out of reach.
    '--do-not-de-elevate',
    '--no-first-run',
    '--no-default-browser-check',
    '--hide-crash-restore-bubble',
    // A folder that another or a newer browser has used brings a box about its profile at each start.
    '--noerrdialogs',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    ...machineFlags(),
    ...(options.headless ? ['--headless=new'] : []),
    // Any program of this machine could use the port.
    ...(options.automated ? ['--remote-debugging-port=0'] : []),
  ]
}
