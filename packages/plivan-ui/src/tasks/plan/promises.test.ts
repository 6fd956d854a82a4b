import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { balanceNow, isFinished, resultsIn } from '../../testing/chat-player.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import { seededChoices } from '../../testing/seeded-choices.ts'
import { taskStatus } from '../../work/reading/task-status.ts'
import { creditsToRetry } from '../results/again/retry-failed.ts'
import { approvalOf } from './approval-stage.ts'
import { approveAndRun, runPlan } from './approve-plan.ts'
import { creditsToRun } from './execute-plan.ts'

/**
 * These rules must hold in every chat, even if a colleague spends credits at the same time: a press
 * costs what its button says, a chat costs what was started in it, and no finished result
 * disappears.
 */
/** The seeds of the random stories. These reach many different states; any other number works too. */
const SEEDS = [2, 3, 5, 8, 10]
const MOVES = 22

const ASKS = [
  'A video of the Dusk lamp.',
  'Two videos of the Hearth candle.',
  'Three pictures of the Speckle mug.',
  'Two videos of the Hearth candle and the Speckle mug.',
  'Two videos of the Hearth candle and three pictures of the Speckle mug.',
] as const
/** Long enough that the planner asks no questions. */
const PLENTY = 'Quiet and slow. '.repeat(12)

const idOf = (remoteId: string) => remoteId.replace('remote-', '')

/** Converts the number of a video in its round into its number in its job. */
function placeOf(index: number, id: string, jobs: TicketSnapshot[]) {
  const at = jobs.findIndex(({ ticket }) => ticket.id === id)
  if (jobs[at]?.ticket.params.again) return 1
  const before = jobs.slice(0, at).map(({ ticket }) => ticket.execution.videosPlanned ?? 0)
  return before.reduce((left, count) => left - count, index)
}

/** Works out from the results alone what a chat may cost, and which results it must keep showing. */
function openBooks(prices: Record<'video' | 'image', number>) {
  const begun = new Map<string, number>()
  const finished = new Set<string>()
  /** Jobs that continue the work of another job free of charge. */
  const heirs = new Set<string>()

  return {
    worth: () => [...begun.values()].reduce((sum, price) => sum + price, 0),
    /** Adds a price that was agreed on outside the plans. */
    enter: (what: string, credits: number) => void begun.set(what, credits),
    /** A job that retries a video costs nothing more if the video had already been started. */
    passOn(heir: string, { index, ticketRemoteId }: ExecutionVideo, jobs: TicketSnapshot[]) {
      const tried = idOf(ticketRemoteId)
      const place = placeOf(index, tried, jobs)
      if (heirs.has(tried) || begun.has(`${tried}-run-1-${place}`)) heirs.add(idOf(heir))
    },
    /**
     * Records the results of a chat and its jobs. Returns the finished results that have
     * disappeared.
     */
    look(chat: TicketSnapshot, jobs: TicketSnapshot[]) {
      for (const result of [chat, ...jobs].flatMap(({ ticket }) => ticket.variants)) {
        const { id, ticketId, step, status, position, media, url, history } = result
        const place = id.replace(`-${step}`, '')
        // A finished key frame counts as started work, unless its video was skipped. A sample does
        // not count.
        const isBegun = position > 0 && (url !== null || history.length > 0)
        if (step === 'keyframes' && status === 'skipped') begun.delete(place)
        else if (isBegun && !heirs.has(ticketId)) begun.set(place, prices[media])
        if (isFinished(result)) finished.add(id)
      }
      const shown = new Set(resultsIn({ chat, jobs }).map(({ id }) => id))
      return [...finished].filter((id) => !shown.has(id))
    },
  }
}

test('a button costs what it says, a chat what was started, and no result is lost', async () => {
  /** Called while a request to start a run is in progress. */
  let meanwhile: (() => Promise<unknown>) | null = null
  const { control } = await installDemoService('account-paying', async (request) => {
    if (!meanwhile || !request.endsWith('/execute')) return
    const happens = meanwhile
    meanwhile = null
    await happens()
  })
  // Runs make progress only when the story says so.
  await control('tickets/pace', { times: 1e-6 })
  const { prices } = await api.credits()

  for (const seed of SEEDS) {
    const { isOften, oneOf } = seededChoices(seed)
    const books = openBooks({ video: 0, image: 0, ...prices })
    const story = [`Story ${seed}`]
    const words = () => ({ text: `${oneOf(...ASKS)} ${PLENTY}`, attachmentIds: [] })

    let balance = 0
    let cost = 0
    async function colleagueLeaves(credits: number) {
      story.push(`a colleague leaves ${credits}`)
      await control('billing/credits', { balance: credits })
      balance = credits
    }
    await colleagueLeaves(10_000)

    const { id } = await api.tickets.create({ request: words().text }, `story-${seed}`)
    const read = async () => {
      const chat = await usePlivan.getState().loadTicket(id)
      if (!chat) throw new Error('The chat is gone')
      const jobs = await Promise.all(
        chat.ticket.jobs.map(({ remoteId }) => api.tickets.get(remoteId)),
      )
      return { chat, jobs }
    }
    let { chat, jobs } = await read()

    /**
     * The moves of a story. A move that returns a number must cost exactly that. Any other must
     * cost nothing, but may return credits.
     */
    const moves = {
      'let it work': () => control('tickets/hurry', { ticket: id }),
      'let it begin': () => control('tickets/hurry', { ticket: id, moves: oneOf(1, 2, 4, 7) }),
      stop: () => api.tickets.pause(id),
      ask: () => api.tickets.message(id, words()),
      'ask anew': () => api.tickets.round.start(id, words()),
      'ask the price': () =>
        api.tickets.message(id, { text: 'What does this cost?', attachmentIds: [] }),
      async archive() {
        const { revision } = await api.tickets.archive(id, chat.ticket.revision)
        await api.tickets.restore(id, revision)
      },
      async press() {
        const offer = approvalOf(chat, taskStatus(chat))
        if (!offer) return 0
        const { plan, stage } = offer
        const price = creditsToRun(plan, chat.ticket.execution)
        story.push(`${stage} for ${price}`)
        const route = `/api/tickets/${id}/execute`
        meanwhile = oneOf(
          null,
          null,
          null,
          () => colleagueLeaves(oneOf(0, 100, 230, 460)),
          () => control('fault', { route, kind: 'cut', times: 1 }),
        )
        await (stage === 'plan' ? approveAndRun(id, plan) : runPlan(id, plan, 'run_it'))
        meanwhile = null
        const { execution } = (await read()).chat.ticket
        return ['queued', 'running'].includes(execution.status) ? price : 0
      },
      async judge() {
        const asks = [...jobs, chat].find(
          ({ ticket }) => ticket.execution.status === 'waiting_review',
        )
        const open = asks?.ticket.variants.filter(({ status }) => status === 'pending') ?? []
        const variantIds = open.slice(0, isOften(0.7) ? open.length : 1).map((result) => result.id)
        const verdict = oneOf('approve', 'approve', 'approve', 'skip', 'decline')
        story.push(`${verdict} ${variantIds.length} of ${open.length}`)
        const message = verdict === 'decline' ? 'Warmer' : ''
        if (asks) await api.tickets.variants[verdict](asks.ticket.id, { variantIds, message })
      },
      async 'make again'() {
        const missing = chat.ticket.execution.videos?.filter(({ state }) => state === 'not_made')
        const [video] = missing ?? []
        if (!video) return 0
        const price = video.creditsAgain ?? 0
        const { ticket } = await api.tickets.makeAgain(id, [video.index])
        story.push(`number ${video.index} for ${price}`)
        const heir = ticket.jobs[jobs.length]
        if (heir && !price) books.passOn(heir.remoteId, video, jobs)
        // A video whose key frame was skipped is started only now.
        const isMade = chat.ticket.variants.some(
          ({ step, position }) => step !== 'keyframes' && position === video.index,
        )
        if (!heir && isMade) books.enter(`${story.length}`, price)
        return price
      },
      async 'change what is finished'() {
        const text = oneOf('No music', 'Warmer', 'Brighter')
        const { delivered } = await api.tickets.round.read(id, { text, delivered: true })
        if (!delivered) return 0
        await api.tickets.delivered.change(id, { ...delivered, message: text })
        story.push(`changed for ${delivered.credits}`)
        books.enter(`${story.length}`, delivered.credits)
        return delivered.credits
      },
    }

    /** The next move of an operator who wants the finished ads. */
    function next(): keyof typeof moves {
      const { status } = chat.ticket.execution
      const { analysisState } = latestRequest(chat.requests) ?? {}
      if (analysisState === 'pending' || status === 'running' || status === 'queued') {
        return oneOf('let it work', 'let it begin', 'let it begin', 'stop')
      }
      if (status === 'waiting_review') return oneOf('judge', 'judge', 'judge', 'stop')
      if (approvalOf(chat, taskStatus(chat)))
        return oneOf('press', 'press', 'press', 'make again', 'ask')
      return oneOf('ask', 'make again', 'change what is finished')
    }
    const others = Object.keys(moves).filter((name): name is keyof typeof moves => name in moves)

    for (let made = 0; made < MOVES; made += 1) {
      if (balance < 1000 && isOften(0.3)) await colleagueLeaves(10_000)
      const move = isOften(0.7) ? next() : oneOf('stop', ...others)
      story.push(move)
      const price = await moves[move]().catch((error: unknown) => {
        if (!isPlivanApiError(error)) throw error
        story.push(error.code)
      })
      const left = await balanceNow()
      const isRight = typeof price === 'number' ? left === balance - price : left >= balance
      expect(isRight, `${story.join(', ')}: ${left} of ${balance} credits are left`).toBe(true)
      cost += balance - left
      balance = left
      ;({ chat, jobs } = await read())
      expect([...story, ...books.look(chat, jobs)]).toEqual(story)
    }
    await api.tickets.remove(id)
    cost += balance - (await balanceNow())
    expect([...story, cost]).toEqual([...story, books.worth()])
  }
}, 240_000)

test.each(['not-finished', 'service-error', 'short-of-credits', 'paused', 'partial', 'done'])(
  'another try of a chat in the state “%s” costs what the button says',
  async (state) => {
    const { control } = await installDemoService()
    const request = 'Two videos of the Hearth candle and one of the Speckle mug'
    const { id } = z
      .object({ id: z.string() })
      .parse(await control('tickets/state', { state, request }))
    const chat = await api.tickets.get(id)
    const before = await balanceNow()
    const offer = approvalOf(chat, taskStatus(chat))
    const { execution } = chat.ticket
    const price = offer ? creditsToRun(offer.plan, execution) : creditsToRetry(execution)
    await api.tickets.execute(id).catch(() => {})
    expect(before - (await balanceNow())).toBe(price)
  },
)
