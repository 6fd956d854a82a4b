import { expect, test } from 'vitest'
import { demoId } from '../accounts/demo-accounts.ts'
import { startTestService } from '../testing/test-service.ts'

const SHOP = demoId('organization', 'paying@mail.example')

type TestService = Awaited<ReturnType<typeof startTestService>>

/** Opens the event stream and reads it until it contains the text or ends. */
async function readUntil(service: TestService, token: string, cursor: number, wanted: string) {
  const answer = await service.get(`/api/events/stream?cursor=${cursor}`, token)
  const reader = answer.body?.pipeThrough(new TextDecoderStream()).getReader()
  return {
    async until(text = wanted) {
      let read = ''
      while (!read.includes(text)) {
        const part = await reader?.read()
        if (!part || part.done) return `${read}(end)`
        read += part.value
      }
      return read
    },
  }
}

const tell = ({ service }: TestService, organizationId: string, message: string) =>
  service.store.commit((change) =>
    change.emit(organizationId, { type: 'agent.replied', ticketId: 't', message }),
  )

test('the stream sends the organisation’s events after the cursor', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  tell(service, SHOP, 'first')
  const cursor = service.service.store.newestEventId()
  tell(service, 'another', 'secret')
  tell(service, SHOP, 'second')

  const stream = await readUntil(service, token, cursor, 'second')
  const missed = await stream.until()
  expect(missed).toContain(`id: ${cursor + 2}\nevent: message\n`)
  expect(missed).not.toMatch(/first|secret/)
  tell(service, SHOP, 'third')
  expect(await stream.until('third')).toContain('"type":"agent.replied"')
  await service.control('time', { minutes: 5 })
  expect(await stream.until('resync')).toContain(`id: ${service.service.store.newestEventId()}`)
})

test.each([
  ['no cursor', () => 0],
  ['a cursor that is too old', ({ store }: TestService['service']) => store.resyncBelow() - 1],
  ['a cursor that lies ahead', ({ store }: TestService['service']) => store.newestEventId() + 7],
])('%s gets one resync with the newest id', async (_, cursorOf) => {
  const service = await startTestService()
  const token = await service.signIn()
  await service.control('time', { hours: 1 })
  const newest = service.service.store.newestEventId()
  const stream = await readUntil(service, token, cursorOf(service.service), '\n\nid')
  tell(service, SHOP, 'fresh')
  const text = await stream.until('fresh')
  expect(text.match(/event: resync/g)).toHaveLength(1)
  expect(text).toContain(`id: ${newest}\nevent: resync`)
})

test('a stream reports that the session was ended, but not that the user signed out', async () => {
  const service = await startTestService()
  for (const [end, ending] of [
    [() => service.control('session/end'), /event: session-ended[^]*\(end\)$/],
    [
      (token: string) => service.post('/auth/logout', {}, token),
      /^(?!.*session-ended)[^]*\(end\)$/,
    ],
  ] as const) {
    const token = await service.signIn()
    const stream = await readUntil(service, token, 1, 'nothing')
    await end(token)
    expect(await stream.until()).toMatch(ending)
    expect((await service.get('/api/session', token)).status).toBe(401)
  }
})
