import { expect, test } from 'vitest'
import { cardOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { api } from './api.ts'

test.each([
  ['archive', 'archived', true, 'a'],
  ['archive', 'still on the board', false, 'No answer'],
  ['restore', 'still archived', true, 'No answer'],
  ['restore', 'back on the board', false, 'a'],
] as const)('after a lost answer to “%s”, a chat is %s', async (action, _, isArchived, outcome) => {
  installServer((request) => {
    if (request.startsWith('POST')) return refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
    const isThere = request.includes('archived=true') === isArchived
    return answer({ tickets: isThere ? [cardOf('a')] : [], cursor: 0 })
  })
  const shelved = api.tickets[action]('a', 1).then(({ id }) => id)
  await expect(shelved.catch((error: Error) => error.message)).resolves.toBe(outcome)
})
