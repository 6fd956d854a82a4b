import type { CreditsChange, LibraryAssetChange } from '@plivan/contract/events.ts'
import { createSignal } from '../signal.ts'

/** The event stream also reports changes of Library items and credits. */
export const { subscribe: subscribeLibraryAssetChanges, emit: emitLibraryAssetChange } =
  createSignal<LibraryAssetChange>()

export const { subscribe: subscribeCreditsChanges, emit: emitCreditsChange } =
  createSignal<CreditsChange>()

/** The server was away and answers again. What could not be read is read anew then. */
export const { subscribe: onServerBack, emit: emitServerBack } = createSignal()
