import type { CreditsChange, LibraryAssetChange } from '@plivan/contract/events.ts'
import { createSignal } from '../signal.ts'

/** What the event stream says about other things than tickets. */
export const { subscribe: subscribeLibraryAssetChanges, emit: emitLibraryAssetChange } =
  createSignal<LibraryAssetChange>()

export const { subscribe: subscribeCreditsChanges, emit: emitCreditsChange } =
  createSignal<CreditsChange>()
