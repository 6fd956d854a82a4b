import type { StoreApi } from 'zustand'
import { createStore } from 'zustand/vanilla'
import { onSignOut } from '../../../core/sign-out.ts'
import type { AttachmentDrafts } from '../../compose/drafts/attachment-drafts.ts'
import type { TakeWords } from '../../parts/thread-parts.ts'

/** What is on its way to the server for one opened chat or job. */
interface ThreadState {
  sending: boolean
  aborting: boolean
  /** Whether a message about results is being sent. */
  reviewing: boolean
  changingProduct: boolean
  /** The step whose last chosen file did not fit, by the source of its files. */
  badFile: string | null
  /**
   * The steps that were opened again. Their text is an older one until the operator types into the
   * card.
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

/** What the actions of one opened chat or job work with. */
export interface ThreadDesk {
  readonly ticketId: string
  readonly state: StoreApi<ThreadState>
  /** The files of the question's card. */
  readonly files: AttachmentDrafts
  /** Finds the function that sends a message about results. */
  readonly takeWords: TakeWords
}

/**
 * By chat or job. A request goes on after the chat is closed, and the chat may be opened again
 * before it ends.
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
