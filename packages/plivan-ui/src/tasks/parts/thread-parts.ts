import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ComponentType, ReactElement } from 'react'
import type { AccountData } from '../../core/store/plivan-state.ts'
import type { JobRow } from '../../work/reading/job-rows.ts'
import type { TaskRecord } from '../../work/record/task-record.ts'
import type { Quoted } from '../compose/attachments/quoted-variant.tsx'
import type { RoundJob } from '../model/jobs/round-jobs.ts'
import type { Sent } from '../model/messages/sent.ts'

/** All that an opened chat is assembled from. */
export interface ThreadSource {
  snapshot: TicketSnapshot
  /** What the operator did in the chat and the server does not record. */
  record: TaskRecord
  rows: readonly JobRow[]
  /** The tickets of the jobs, by their ids. */
  jobs: AccountData['snapshots']
  /** Whether more of the jobs' tickets are still being loaded. */
  isReading: boolean
}

/**
 * An element among the messages of a chat. Its `key` becomes the `data-key` of the element around
 * it.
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
  /** Sends the words as a plain message. */
  sendMessage: () => Promise<Sent>
}

/** Returns the function that sends the words, or null if they are an answer or a plain message. */
export type TakeWords = (words: ThreadWords) => (() => Promise<Sent>) | null

/** A ready-made message that is picked with one press. */
export interface QuickReply {
  id: string
  label: string
}

/** The result that the message box is about. */
export interface WordsSubject {
  quoted: Quoted
  placeholder: string
  /** Whether attached files stay in the message box when the words are sent. */
  keepsFiles: boolean
  onCancel: () => void
  /** Common messages, one of which can be picked instead of typing or in addition to it. */
  choices?: {
    options: readonly QuickReply[]
    picked: string | undefined
    onPick: (id: string | undefined) => void
  }
}

export interface ThreadPartProps extends ThreadSource {
  roundJobs: readonly RoundJob[]
  /** The chat is archived, and can only be read. */
  disabled: boolean
}

/** A part of the chat with a fixed place. It renders nothing when it has nothing to show. */
export type ThreadPart = ComponentType<ThreadPartProps>
