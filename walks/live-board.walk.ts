import { expect, type Page } from '@playwright/test'
import type { PlivanBridge } from '@plivan/contract/bridge.ts'
import { BoardSchema, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { PAYING, signIn } from './support/accounts.ts'
import { type Application, test } from './support/application.ts'

declare const plivan: PlivanBridge

const STREAM = '/api/events/stream'

const LogInSchema = z.object({
  data: z.object({ loginWithPassword: z.object({ token: z.string() }) }),
})

/** A colleague on another computer, with a separate session. */
async function secondClient({ serviceUrl }: Application) {
  async function send(path: string, body: object, token = ''): Promise<unknown> {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` }
    const init = { method: 'POST', headers, body: JSON.stringify(body) }
    const answer = await fetch(serviceUrl + path, init)
    expect(answer.ok, `${path}: ${answer.status}`).toBe(true)
    return answer.json()
  }
  const asked = { query: '{ loginWithPassword }', variables: { input: PAYING } }
  const { data } = LogInSchema.parse(await send('/graphql', asked))
  const upstreamToken = data.loginWithPassword.token
  const session = await send('/auth/desktop/session', { upstreamToken })
  const { sessionToken } = z.object({ sessionToken: z.string() }).parse(session)
  const get = (path: string) =>
    fetch(serviceUrl + path, { headers: { authorization: `Bearer ${sessionToken}` } })

  return {
    act: (id: string, action: string, body: object = {}) =>
      send(`/api/tickets/${id}/${action}`, body, sessionToken),
    board: async () => BoardSchema.parse(await (await get('/api/tickets')).json()),
    /** Returns the ids of all events in a range, read over a connection that does not break. */
    async eventIds(from: number, to: number) {
      const reader = (await get(`${STREAM}?cursor=${from}`)).body
        ?.pipeThrough(new TextDecoderStream())
        .getReader()
      let text = ''
      while (!text.includes(`id: ${to}\n`)) text += (await reader?.read())?.value ?? ''
      await reader?.cancel()
      return idsIn(text).filter((id) => id <= to)
    },
  }
}

const idsIn = (text: string) => [...text.matchAll(/^id: (\d+)$/gm)].map(([, id]) => Number(id))

/** Creates a chat in the given state, and returns its id. */
async function fileChat(application: Application, state: string, title: string) {
  const filed = await application.control('tickets/state', { state, title })
  return z.object({ id: z.string() }).parse(filed).id
}

const waitingChats = (page: Page) => page.getByTestId('nav-count-tasks')
const counting = (count: number) => new RegExp(`^${count}\\b`)

test('what a colleague does shows here without a click', async ({ page, application }) => {
  await signIn(page)
  const colleague = await secondClient(application)
  await application.control('tickets/hurry')
  const id = await fileChat(application, 'plan', 'Candles for the table')
  const { tickets } = await colleague.board()
  const isWaiting = ({ needsInput, planReady, planApprovedAt, execution }: TicketSummary) =>
    needsInput ||
    (planReady && !planApprovedAt) ||
    execution.status === 'waiting_review' ||
    execution.queueReason === 'meta_limit' ||
    (execution.partial?.failed.length ?? 0) > 0
  const count = tickets.filter(isWaiting).length
  await expect(waitingChats(page)).toHaveText(counting(count))

  await colleague.act(id, 'plan/approve')
  await expect(waitingChats(page)).toHaveText(counting(count - 1))
  await colleague.act(id, 'execute')
  // The work continues until it needs the operator again.
  await application.control('tickets/pace', { times: 5 })
  await expect(waitingChats(page)).toHaveText(counting(count))
})

test('a stream that breaks at any byte neither loses nor repeats an event', async ({
  page,
  application,
}) => {
  await signIn(page)
  const colleague = await secondClient(application)
  const { cursor } = await colleague.board()

  // Cuts the stream within a name, an id and a record, and between two events.
  for (const afterBytes of [3, 17, 30, 260, 261, 700, 1501]) {
    // Twice, because the page's own subscription breaks as well as this walk's.
    const fault = { route: `GET ${STREAM}`, kind: 'cut', afterBytes, times: 2 }
    await application.control('fault', fault)
  }
  await page.evaluate((from) => {
    const seen: number[] = []
    Object.assign(globalThis, { seen })
    plivan.activity.subscribe(from, (message) => {
      if (message.kind === 'message' && message.id) seen.push(Number(message.id))
    })
  }, cursor)
  await application.control('drop', { route: STREAM })
  await application.control('tickets/burst', { count: 60 })
  await fileChat(application, 'plan', 'The last')
  const { cursor: newest } = await colleague.board()

  const seen = () => page.evaluate<number[]>('seen')
  await expect
    .poll(async () => (await seen()).at(-1), { timeout: 40_000 })
    .toBeGreaterThanOrEqual(newest)
  const expected = await colleague.eventIds(cursor, newest)
  expect(expected.length).toBeGreaterThan(60)
  expect((await seen()).filter((event) => event <= newest)).toEqual(expected)
})
