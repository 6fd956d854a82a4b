import type { CreditsChange, LibraryAssetChange } from '@plivan/contract/events.ts'
import { createSignal } from '../signal.ts'

/** The event stream also reports changes of Library items and credits. */
export const { subscribe: subscribeLibraryAssetChanges, emit: emitLibraryAssetChange } =
  createSignal<LibraryAssetChange>()

export const { subscribe: subscribeCreditsChanges, emit: emitCreditsChange } =
  createSignal<CreditsChange>()

/** Fires when the server answers again after an outage, so that failed reads are retried. */
export const { subscribe: onServerBack, emit: emitServerBack } = createSignal()
