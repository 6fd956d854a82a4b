import type { DesktopOptions } from '../runtime.ts'
import { machineFlags } from './machine-flags.mjs'

type FlagOptions = Pick<DesktopOptions, 'id' | 'host' | 'size' | 'automated' | 'headless'>

export function browserFlags(options: FlagOptions, userDataDir: string, port: number) {
  const { id, host, size } = options
  return [
    `--app=http://${host}/`,
    // The port changes with each start. A fixed host name keeps what the page has stored.
    `--host-resolver-rules=MAP ${host}:80 127.0.0.1:${port}`,
    '--remote-debugging-pipe',
    `--user-data-dir=${userDataDir}`,
    `--window-size=${size.width},${size.height}`,
    `--class=${id}`,
    // Hides the bar that warns about unusual flags.
    '--test-type',
    // Without this the address of a link under the pointer covers the window's lower left corner.
    '--force-app-mode',
    // In app mode, the browser's own print dialog cannot save a PDF. The system's dialog can.
    '--disable-print-preview',
    // Dark from the first frame, before the page has painted.
    '--force-dark-mode',
    // The system's key store might ask for its password and hold up the first page.
    '--password-store=basic',
    '--use-mock-keychain',
    // Writes what the page stores to the disk a second later, so that a killed window loses nothing
    // older. Without this, a window that was just opened may wait for minutes.
    '--enable-aggressive-domstorage-flushing',
    // React creates a few errors while it loads. With a debugger attached, the browser looks up
    // where in the script each was created. The first flag saves it from parsing the whole script
    // again for that. The second makes enough room that no garbage is collected during the start.
    '--js-flags=--no-enable-lazy-source-positions,--min-semi-space-size=16',
    // One page in one window needs no spare process for the next site and no separate one for the
    // network. Without background fetches, scripts load in the way that uses the browser's cache of
    // compiled code.
    '--disable-features=SpareRendererForSitePerProcess,BackgroundResourceFetch',
    '--enable-features=NetworkServiceInProcess2',
    // On Windows, a browser that an administrator starts would otherwise restart itself, out of
    // this process's reach.
    '--do-not-de-elevate',
    '--no-first-run',
    '--no-default-browser-check',
    '--hide-crash-restore-bubble',
    // Without this, the browser shows a message about its profile at each start if another or a
    // newer browser has used the folder.
    '--noerrdialogs',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    ...machineFlags(),
    ...(options.headless ? ['--headless=new'] : []),
    // Only for automated runs, because any program on this machine could use the port.
    ...(options.automated ? ['--remote-debugging-port=0'] : []),
  ]
}
