import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { refuse } from '../../http/refuse.ts'
import type { TicketFile } from '../ticket-file.ts'

/** What an input made of a ticket, and what its followers are told. */
export interface Turn {
  file: TicketFile
  news: News[]
}

export interface News {
  type: PlivanEventType
  /** The service's own sentence for the operator. */
  message: string
  payload?: JsonObject
}

export const turn = (file: TicketFile, ...news: News[]): Turn => ({ file, news })

/** News of a run say which attempt they belong to. */
export const runNews = (
  { execution: { attempts } }: TicketFile,
  type: PlivanEventType,
  message: string,
  payload: JsonObject = {},
): News => ({ type, message, payload: { attempt: attempts, ...payload } })

/** A line that a run reports while it works. */
export const progressNews = (file: TicketFile) => {
  const { progress, step } = file.execution
  const line = progress ?? ''
  return runNews(file, 'execution.progress', line, { progress: line, ...(step && { step }) })
}

export const notNow = (why: string) => refuse('CONFLICT', why)
