import { expect, test } from 'vitest'
import { senderMissingWords, senderOf } from './sender.ts'

const url = 'https://sender.example'
const ready = { email: true, sms: true, missing: [] }

test.each([
  ['live', null, false, []],
  ['live', ready, false, []],
  ['log', ready, true, []],
  ['test', { ...ready, sms: false }, true, ['number']],
  ['live', { email: false, sms: false, missing: [] }, true, ['domain', 'number']],
  ['live', { email: false, sms: true, missing: ['sender_name'] }, true, ['sender_name']],
] as const)(
  'whether a sender set to %s with %j only records messages, and what it lacks',
  (sendMode, readiness, recording, missing) => {
    const sendReadiness = readiness && { ...readiness, missing: [...readiness.missing] }
    const sender = senderOf({ sendMode, sendReadiness, senderUrl: url })
    expect(sender).toEqual({ mode: sendMode, recording, missing, url })
  },
)

test('the missing parts of a sender are put into words', () => {
  expect(senderMissingWords(['domain', 'number', 'sender_name'])).toBe(
    'a verified sending domain, an SMS number and sender name',
  )
  expect(senderMissingWords([])).toBe('')
})
