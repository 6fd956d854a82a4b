import type { AppInfo } from '@plivan/contract/bridge.ts'
import type { PageSetup } from '../runtime/wire.ts'
import { deepFreeze } from './deep-freeze.ts'
import { createPlivan } from './plivan.ts'
import { connectToMain } from './window/main-link.ts'
import { mapMediaAddresses } from './window/media-addresses.ts'
import { stopNewWindows } from './window/new-windows.ts'

/** The main process prepends this value to the script. */
declare const windowSetup: PageSetup & { info: AppInfo }

const link = connectToMain(windowSetup)

// Frames within the page run this script too, but get no bridge.
if (link && window.top === window) {
  link.ready()
  stopNewWindows(link.leave)
  mapMediaAddresses(windowSetup.media)
  if (windowSetup.printsToFile) window.print = link.print
  Object.defineProperty(window, 'plivan', {
    value: deepFreeze(createPlivan(link, windowSetup.info)),
    enumerable: true,
  })
}
