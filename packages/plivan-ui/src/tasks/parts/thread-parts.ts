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
  /** More of them are on their way. */
  isReading: boolean
}

/** Something that stands in a chat. Its `key` is on the element around it, as `data-key`. */
export interface ThreadPiece {
  /** Unique in the chat. */
  key: string
  /** In epoch milliseconds. */
  at: number
  element: ReactElement
}

/** Finds the pieces of one kind. It decides only, and is asked again when the chat changes. */
export type PlacePieces = (source: ThreadSource) => ThreadPiece[]

/** Words from the message box, while the agent asks nothing. */
export interface ThreadWords {
  snapshot: TicketSnapshot
  jobs: readonly RoundJob[]
  text: string
  attachmentIds: readonly string[]
  /** Sends them as a plain message. */
  sendMessage: () => Promise<Sent>
}

/** Gives what sends the words. Null for an answer and for a plain message. */
export type TakeWords = (words: ThreadWords) => (() => Promise<Sent>) | null

/** Something that can be said with one press. */
export interface WordsChoice {
  id: string
  label: string
}

/** The result that the next words are about. */
export interface WordsSubject {
  quoted: Quoted
  placeholder: string
  /** The words are kept without files, which go on waiting in the message box. */
  keepsFiles: boolean
  onCancel: () => void
  /** What the words mostly say, of which one can be picked instead or beside them. */
  choices?: {
    options: readonly WordsChoice[]
    picked: string | undefined
    onPick: (id: string | undefined) => void
  }
}

export interface ThreadPartProps extends ThreadSource {
  roundJobs: readonly RoundJob[]
  /** The chat is archived, and can only be read. */
  disabled: boolean
}

/** A part of the chat with a place of its own. It draws nothing when it has nothing to say. */
export type ThreadPart = ComponentType<ThreadPartProps>
