import { ActivitySchema } from '@plivan/contract/events.ts'
import { LibraryPageSchema } from '@plivan/contract/records/library.ts'
import {
  BoardSchema,
  type TicketSnapshot,
  TicketSnapshotSchema,
  TicketSummarySchema,
} from '@plivan/contract/records/ticket.ts'
import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { expect } from 'vitest'
import type { z } from 'zod'
import { startTestService } from './test-service.ts'

type TestService = Awaited<ReturnType<typeof startTestService>>

/** Checks an answer as the pages do. It must have no field that the contract does not name. */
export function readAs<Schema extends z.ZodType>(schema: Schema, answer: unknown) {
  const read = schema.parse(answer)
  expect(read).toEqual(answer)
  return read
}

/** The first bytes of a PNG picture of 1200 × 1200 pixels. */
const SQUARE_PNG = '\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x04\xb0\0\0\x04\xb0\b\x06\0\0\0'.padEnd(
  40,
  '\0',
)

/** Starts a service and returns the calls that one signed-in member can make. */
export async function openShopOf(email = 'paying@mail.example') {
  const service = await startTestService()
  const token = await service.signIn(email)
  return { ...service, token, ...callsOf(service, token) }
}

export const callsOf = (service: TestService, token: string) => ({
  board: async (query = '') =>
    readAs(BoardSchema, await (await service.get(`/api/tickets${query}`, token)).json()).tickets,
  create: async (body: object) =>
    readAs(TicketSummarySchema, await service.post('/api/tickets', body, token)),
  read: async (id: string) =>
    readAs(TicketSnapshotSchema, await (await service.get(`/api/tickets/${id}`, token)).json()),
  act: async (id: string, action: string, body: object = {}) =>
    readAs(TicketSnapshotSchema, await service.post(`/api/tickets/${id}/${action}`, body, token)),
  /** Makes a call that must be refused. Returns the error code, and the cause if there is one. */
  refusal: async (id: string, action: string, body: object = {}) => {
    const { error } = await service.post(`/api/tickets/${id}/${action}`, body, token)
    return [error?.code, error?.details?.cause].filter(Boolean).join(' ')
  },
  eventsOf: async (id: string) => {
    const page = await (await service.get(`/api/tickets/${id}/activity?limit=1000`, token)).json()
    return readAs(ActivitySchema, page).events
  },
  library: async (query = '') =>
    readAs(
      LibraryPageSchema,
      await (await service.get(`/api/library/assets?${query}`, token)).json(),
    ),
  upload: async (name: string, type: string) => {
    const body = new FormData()
    const bytes = type === 'image/png' ? SQUARE_PNG : 'bytes'
    body.set('file', new File([Buffer.from(bytes, 'latin1')], name, { type }))
    const headers = { authorization: `Bearer ${token}` }
    const answer = await fetch(`${service.url}/api/uploads`, { method: 'POST', headers, body })
    return readAs(UploadSchema, await answer.json())
  },
  hurry: (ticket: string) => service.control('tickets/hurry', { ticket }),
  put: async (state: string, more: object = {}): Promise<string> =>
    (await service.control('tickets/state', { state, ...more })).id,
})

/** The ids of the results that await a verdict. */
export const waiting = ({ ticket }: TicketSnapshot) =>
  ticket.variants.filter(({ status }) => status === 'pending').map(({ id }) => id)
