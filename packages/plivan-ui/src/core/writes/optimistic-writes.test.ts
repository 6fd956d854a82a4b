import { expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { createOptimisticWrites } from './optimistic-writes.ts'

/** A list on the server, to which the operator adds names. */
function list() {
  let shown = ['kept']
  const writes = createOptimisticWrites<string[]>({
    get: () => shown,
    set: (names) => {
      shown = names
    },
  })
  const sent: { name: string; answer: ReturnType<typeof deferred<string[]>> }[] = []
  const add = (name: string) =>
    writes.write(
      (names) => [...names, name],
      async () => {
        const answer = deferred<string[]>()
        sent.push({ name, answer })
        const names = await answer.promise
        writes.confirm(() => names)
      },
    )
  return { writes, sent, add, shown: () => shown }
}

test('changes show immediately, are sent in order, and are undone if refused', async () => {
  const { writes, sent, add, shown } = list()
  const added = Promise.allSettled([add('a'), add('b'), add('c')])
  expect(shown()).toEqual(['kept', 'a', 'b', 'c'])

  await expect.poll(() => sent).toHaveLength(1)
  sent[0]?.answer.reject(new Error('Refused'))
  await expect.poll(() => sent).toHaveLength(2)
  expect(shown()).toEqual(['kept', 'b', 'c'])

  // A colleague's change arrives in between.
  writes.confirm((names) => [...names, 'theirs'])
  expect(shown()).toEqual(['kept', 'theirs', 'b', 'c'])
  sent[1]?.answer.resolve(['kept', 'theirs', 'b'])
  await expect.poll(() => sent).toHaveLength(3)
  sent[2]?.answer.reject(new Error('Refused'))
  expect((await added).map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'rejected'])
  expect(shown()).toEqual(['kept', 'theirs', 'b'])
})

test('after a stop, waiting changes are neither sent nor shown', async () => {
  const { writes, sent, add, shown } = list()
  const added = Promise.allSettled([add('a'), add('b')])
  await expect.poll(() => sent).toHaveLength(1)
  writes.stop()
  expect(await added).toMatchObject([
    { reason: { name: 'AbortError' } },
    { reason: { name: 'AbortError' } },
  ])
  expect(sent).toHaveLength(1)
  sent[0]?.answer.resolve(['late'])
  await Promise.resolve()
  writes.confirm(() => ['late'])
  expect(shown()).toEqual(['kept', 'a', 'b'])
})
