import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { refuse } from '../../http/refuse.ts'
import type { TicketFile } from '../ticket-file.ts'

/** A changed ticket, and the events that report the change. */
export interface Turn {
  file: TicketFile
  news: News[]
}

export interface News {
  type: PlivanEventType
  /** A sentence for the operator. */
  message: string
  payload?: JsonObject
}

export const turn = (file: TicketFile, ...news: News[]): Turn => ({ file, news })

/** An event of a run, which names the attempt that it belongs to. */
export const runNews = (
  { execution: { attempts } }: TicketFile,
  type: PlivanEventType,
  message: string,
  payload: JsonObject = {},
): News => ({ type, message, payload: { attempt: attempts, ...payload } })

/** The event for a progress line of a working run. */
export const progressNews = (file: TicketFile) => {
  const { progress, step } = file.execution
  const line = progress ?? ''
  return runNews(file, 'execution.progress', line, { progress: line, ...(step && { step }) })
}

export const notNow = (why: string) => refuse('CONFLICT', why)
