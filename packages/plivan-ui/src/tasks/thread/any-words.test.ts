import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { saveSpendApproval } from '../../settings/entry/spend-approval.ts'
import { balanceNow, isFinished, openChat, resultsIn } from '../../testing/chat-player.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import { archiveChat, restoreChat } from '../../work/archive/archive-actions.ts'

/** Messages that order nothing. They cost nothing, even if credits may be spent without asking. */
const TALK = ['What does it cost?', 'When is it done?', 'Never mind', 'Thank you', '👍']
const OTHER = 'A picture of the Speckle mug'
const FIGURES = 'How did my ads do last week?'

/** An action of the operator, or of a colleague, on the results that wait in a chat. */
type Deed = (id: string, waiting: Variant[]) => Promise<unknown>

const stop: Deed = (id) => api.tickets.pause(id)

const approveFirst: Deed = async (_, [first]) => {
  if (!first) throw new Error('Nothing waits for a verdict')
  await api.tickets.variants.approve(first.ticketId, { variantIds: [first.id], message: '' })
}

const approveFirstAndStop: Deed = async (id, waiting) => {
  await approveFirst(id, waiting)
  await stop(id, waiting)
}

const archiveAndRestore: Deed = async (id) => {
  for (const move of [archiveChat, restoreChat]) {
    const ticket = usePlivan.getState().snapshots[id]?.ticket
    if (ticket) await move(ticket, 'Archive')
  }
}

interface Stand {
  state: 'question' | 'plan' | 'frames' | 'results' | 'done'
  request: string
  /** The number of videos that were started. All of them must be finished in the end. */
  begun: number
  deed?: Deed
}

const one = { request: 'A video of the Dusk lamp', begun: 1 }
const two = { request: 'Two videos of the Dusk lamp', begun: 2 }
const jobs = { request: 'A video of the Dusk lamp and the Speckle mug', begun: 2 }

/** The states of a chat, and the messages that operators write in them. */
const PLAYED: [Stand, string[]][] = [
  [{ ...one, state: 'question', begun: 0 }, ['Thank you', 'When is it done?', OTHER]],
  [{ ...two, state: 'plan', begun: 0 }, ['What does it cost?', 'Never mind']],
  [{ ...two, state: 'frames' }, [OTHER, 'Never mind']],
  [{ ...two, state: 'frames', deed: stop }, [OTHER, 'Brighter', FIGURES]],
  [{ ...jobs, state: 'frames', deed: archiveAndRestore }, [OTHER]],
  [{ ...two, state: 'results' }, [OTHER, 'One more', 'Thank you']],
  [{ ...two, state: 'results', deed: approveFirst }, [OTHER, FIGURES]],
  [{ ...jobs, state: 'results', deed: approveFirstAndStop }, [OTHER, 'Never mind']],
  [{ ...one, state: 'done' }, [OTHER, 'Brighter', 'Never mind']],
  [{ ...two, state: 'done' }, ['One more', 'Brighter', '👍']],
]

test('whatever is written in a chat, prices hold and nothing paid for is lost', async () => {
  const { control } = await installDemoService()
  // Runs make progress only when the test says so.
  await control('tickets/pace', { times: 1e-6 })
  await control('billing/credits', { balance: 100_000 })

  /**
   * Starts a new chat in this state, sends a message in it, and then presses everything that the
   * chat offers. Returns what went wrong.
   */
  async function play({ state, request, begun, deed }: Stand, words: string) {
    const broken: string[] = []
    const put = await control('tickets/state', { state, request })
    const { id } = z.object({ id: z.string() }).parse(put)
    const chat = openChat(id)
    const work = () => control('tickets/hurry', { ticket: id })
    const finished = async () => resultsIn(await chat.look()).filter(isFinished)

    async function press() {
      const before = await balanceNow()
      const price = await chat.press()
      const paid = before - (await balanceNow())
      if (paid !== (price ?? 0)) broken.push(`${paid} credits were paid, and ${price} shown`)
      await work()
      return price !== null
    }

    const { waiting } = await chat.look()
    await deed?.(id, waiting)
    const had = await finished()

    const before = await balanceNow()
    await saveSpendApproval(!TALK.includes(words))
    await chat.say(words)
    await work()
    await saveSpendApproval(true)
    if ((await balanceNow()) !== before) broken.push('it was paid for without a yes')

    let left = 8
    while (left > 0 && (await press())) left -= 1
    if (left === 0 || (await chat.look()).lock) broken.push('there is no way on')
    const has = (await finished()).map((result) => result.id)
    if (has.length < begun) broken.push('something paid was never finished')
    const { items } = await api.library.list({ ticket: `remote-${id}`, first: 100 })
    const kept = items.flatMap(({ verdict, variantId }) =>
      verdict === 'approved' ? variantId : [],
    )
    for (const { id: result, name } of had) {
      if (!has.includes(result)) broken.push(`the chat has lost “${name}”`)
      if (!kept.includes(result)) broken.push(`the Library has lost “${name}”`)
    }
    return broken
  }

  const broken: string[] = []
  for (const [stand, said] of PLAYED) {
    for (const words of said) {
      const where = [stand.request, stand.state, stand.deed?.name].filter(Boolean).join(', ')
      const found = await play(stand, words)
      broken.push(...found.map((what) => `${where}, “${words}”: ${what}`))
    }
  }
  expect(broken).toEqual([])
}, 120_000)
