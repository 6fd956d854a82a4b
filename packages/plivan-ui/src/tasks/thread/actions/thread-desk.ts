import type { StoreApi } from 'zustand'
import { createStore } from 'zustand/vanilla'
import { onSignOut } from '../../../core/sign-out.ts'
import type { AttachmentDrafts } from '../../compose/drafts/attachment-drafts.ts'
import type { TakeWords } from '../../parts/thread-parts.ts'

/** The pending requests of one open chat or job, and the state of its question card. */
interface ThreadState {
  sending: boolean
  aborting: boolean
  /** Whether a message about results is being sent. */
  reviewing: boolean
  changingProduct: boolean
  /** The step that rejected the last chosen file, identified by the source of its files. */
  badFile: string | null
  /**
   * The steps whose card still holds the text of an earlier answer. Text from the message box
   * replaces it instead of being added to it.
   */
  reopened: readonly string[]
}

const IDLE: ThreadState = {
  sending: false,
  aborting: false,
  reviewing: false,
  changingProduct: false,
  badFile: null,
  reopened: [],
}

/** The shared context of the actions in one open chat or job. */
export interface ThreadDesk {
  readonly ticketId: string
  readonly state: StoreApi<ThreadState>
  /** The files of the question's card. */
  readonly files: AttachmentDrafts
  /** Finds the function that sends a message about results. */
  readonly takeWords: TakeWords
}

/**
 * Keyed by chat or job. A request continues after the chat is closed, and the chat may be reopened
 * before the request ends.
 */
const states = new Map<string, ThreadDesk['state']>()
onSignOut(() => states.clear())

export function openDesk(
  ticketId: string,
  files: AttachmentDrafts,
  takeWords: TakeWords = () => null,
): ThreadDesk {
  const state = states.get(ticketId) ?? createStore(() => IDLE)
  states.set(ticketId, state)
  return { ticketId, files, takeWords, state }
}
