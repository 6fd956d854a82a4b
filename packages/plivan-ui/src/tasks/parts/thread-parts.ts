import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ComponentType, ReactElement } from 'react'
import type { AccountData } from '../../core/store/plivan-state.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import type { TaskRecord } from '../../work/record/task-record.ts'
import type { Quoted } from '../compose/attachments/quoted-variant.tsx'
import type { RoundJob } from '../model/jobs/round-jobs.ts'
import type { Sent } from '../model/messages/sent.ts'

/** The data from which an open chat is assembled. */
export interface ThreadSource {
  snapshot: TicketSnapshot
  /** The operator's actions in the chat that the server does not record. */
  record: TaskRecord
  rows: readonly JobRow[]
  /** The tickets of the jobs, by their ids. */
  jobs: AccountData['snapshots']
  /** Whether more of the jobs' tickets are still being loaded. */
  isReading: boolean
}

/**
 * An element shown between the messages of a chat. Its `key` becomes the `data-key` of the element
 * around it.
 */
export interface ThreadPiece {
  /** Unique in the chat. */
  key: string
  /** In epoch milliseconds. */
  at: number
  element: ReactElement
}

/**
 * Returns the pieces of one kind. It is called whenever the chat changes, so it must have no side
 * effects.
 */
export type PlacePieces = (source: ThreadSource) => ThreadPiece[]

/** The text and files of the message box, with the state of the chat that decides where they go. */
export interface ThreadWords {
  snapshot: TicketSnapshot
  jobs: readonly RoundJob[]
  text: string
  attachmentIds: readonly string[]
  /** Sends the text and files as a plain message. */
  sendMessage: () => Promise<Sent>
}

/**
 * Returns the function that sends a message about results, or null if the text is an answer or a
 * plain message.
 */
export type TakeWords = (words: ThreadWords) => (() => Promise<Sent>) | null

/** A ready-made message that the operator picks with one click. */
export interface QuickReply {
  id: string
  label: string
}

/** The result that the message box is about. */
export interface WordsSubject {
  quoted: Quoted
  placeholder: string
  /** Whether attached files stay in the message box when the text is sent. */
  keepsFiles: boolean
  onCancel: () => void
  /**
   * Ready-made messages. One of them can be picked instead of typing, or in addition to the typed
   * text.
   */
  choices?: {
    options: readonly QuickReply[]
    picked: string | undefined
    onPick: (id: string | undefined) => void
  }
}

export interface ThreadPartProps extends ThreadSource {
  roundJobs: readonly RoundJob[]
  /** Whether the chat is archived and therefore read-only. */
  disabled: boolean
}

/** A part of the chat with a fixed place. It renders nothing when it has nothing to show. */
export type ThreadPart = ComponentType<ThreadPartProps>
