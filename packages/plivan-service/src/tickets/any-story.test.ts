import { expect, test } from 'vitest'
import { creditHistory, creditsOf } from '../billing/credits.ts'
import { openShopOf } from '../testing/open-shop.ts'
import { isFinal } from './life/finishing.ts'
import { stoppedJobs } from './life/round.ts'
import { priceOfPlan } from './price.ts'
import { freshPlan, isInFlight, isPlanning, type TicketFile } from './ticket-file.ts'

const ORGANIZATION = 'organization-paying'
/** Long enough that the planner asks no questions. */
const PLENTY = 'Quiet and slow. '.repeat(12)
const REQUESTS = [
  'Two videos of the Hearth candle',
  'Two videos of the Hearth candle and the Speckle mug',
  'A picture of the Dusk lamp',
  'Two pictures of the Hearth candle, and a video of it',
  'One more',
  'How did my ads do last week?',
]
const ANY = [
  'work',
  'run',
  'judge',
  'make again',
  'change',
  'write',
  'plan again',
  'stop',
  'stop one',
  'run one',
  'archive',
] as const
/** Each seed gives a different story. */
const SEEDS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 93, 134, 484]
const MOVES = 40

test('whatever happens in a chat, its prices are kept and nothing finished is lost', async () => {
  const shop = await openShopOf()
  await shop.control('billing/credits', { balance: 1_000_000 })
  const broken: string[] = []
  for (const seed of SEEDS) broken.push(...(await playStory(shop, seed)))
  expect(broken).toEqual([])
}, 180_000)

/**
 * Plays a story until a promise is broken. Returns the moves up to then, and the broken promises.
 */
async function playStory(shop: Awaited<ReturnType<typeof openShopOf>>, seed: number) {
  const { store } = shop.service
  const chance = chances(seed)
  const pick = <Item>(list: readonly Item[]) => list[Math.floor(chance() * list.length)]
  const asked = () => `${pick(REQUESTS)}. ${PLENTY}`
  const { id } = await shop.create({ request: asked() })
  const told = [`Story ${seed}`]

  const runs = () => {
    const files = store.all('tickets')
    const chat = files.find((file) => file.id === id)
    const jobs = files.filter((file) => chat?.jobs.some((job) => job.remoteId === file.remoteId))
    return chat ? [chat, ...jobs] : []
  }
  const jobs = () => runs().slice(1)
  /** Returns the price, or 0 if the call was refused. */
  async function call(action: string, body: object = {}, price = 0, run = id) {
    const { error } = await shop.post(`/api/tickets/${run}/${action}`, body, shop.token)
    return error ? 0 : price
  }

  const inReview = () => runs().filter(({ execution }) => execution.status === 'waiting_review')
  const waitingIn = (run: TicketFile | undefined) =>
    run?.variants.filter(({ status }) => status === 'pending').map((variant) => variant.id) ?? []
  /** The ids of the results that were skipped in a review. */
  const leftOut = new Set<string>()

  /** Each move returns its expected cost, or undefined if it may return credits. */
  const moves = {
    async work() {
      const ticket = pick(runs())?.id
      await shop.control('tickets/hurry', { ticket, moves: 1 + Math.floor(chance() * 6) })
    },
    async run(chat: TicketFile) {
      const plan = freshPlan(chat)
      await call('plan/approve')
      const price = plan ? priceOfPlan(plan) : (chat.execution.creditsReturned ?? 0)
      return call('execute', {}, price)
    },
    async judge() {
      const run = pick(inReview())
      const variantIds = waitingIn(run).filter(() => chance() < 0.7)
      const verdict = pick(['approve', 'approve', 'decline', 'skip'])
      if (verdict === 'skip') for (const result of variantIds) leftOut.add(result)
      return call(`variants/${verdict}`, { variantIds, message: 'Brighter' }, 0, run?.id)
    },
    async 'make again'({ execution }: TicketFile) {
      const missing = (execution.videos ?? []).filter(
        ({ state }) => state === 'not_made' && chance() < 0.7,
      )
      const price = missing.reduce((sum, { creditsAgain }) => sum + (creditsAgain ?? 0), 0)
      return call('make-again', { videos: missing.map(({ index }) => index) }, price)
    },
    async change() {
      const words = { text: 'Slower', delivered: true }
      const read = await shop.post(`/api/tickets/${id}/round/read`, words, shop.token)
      const { credits } = read.delivered ?? {}
      return call('delivered/change', { ...read.delivered, message: 'Slower' }, credits)
    },
    /**
     * While results wait for review, the page first asks the service how to interpret the message.
     */
    async write({ execution }: TicketFile) {
      const text = asked()
      if (execution.status !== 'waiting_review') return call('messages', { text })
      const { kind } = await shop.post(`/api/tickets/${id}/round/read`, { text }, shop.token)
      if (kind === 'new_round') return call('round', { text })
      for (const run of kind === 'note' ? inReview() : []) {
        await call('variants/decline', { variantIds: waitingIn(run), message: text }, 0, run.id)
      }
      return 0
    },
    'plan again': () => call('analysis/retry'),
    async stop() {
      await call('pause')
    },
    async 'stop one'() {
      await call('pause', {}, 0, pick(jobs())?.id)
    },
    async 'run one'(chat: TicketFile) {
      // The page offers this only while the chat itself goes on.
      const job = isInFlight(chat) ? pick(stoppedJobs(chat, jobs())) : undefined
      return job ? call('execute', {}, job.execution.creditsReturned ?? 0, job.id) : 0
    },
    async archive() {
      const revision = () => ({ revision: runs()[0]?.revision })
      await call('archive', revision())
      await call('restore', revision())
    },
  }

  /** The usual next move, so that stories make progress. */
  function usual(chat: TicketFile): (typeof ANY)[number] {
    if (isPlanning(chat)) return 'work'
    if (freshPlan(chat)) return 'run'
    if (chat.execution.status === 'waiting_review') return chance() < 0.8 ? 'judge' : 'write'
    if (chat.execution.status === 'cancelled') return chance() < 0.5 ? 'run' : 'write'
    return isInFlight(chat) ? 'work' : (pick(['write', 'change', 'make again'] as const) ?? 'write')
  }

  const finished = new Set<string>()
  const approved = new Set<string>()
  const balance = () => creditsOf(store, ORGANIZATION).balance
  // Counts only this chat, because earlier stories continue and may get credits back.
  const paidHere = () =>
    creditHistory(store, ORGANIZATION).reduce(
      (sum, { amount, chatId }) => (chatId === id ? sum - amount : sum),
      0,
    )
  const endedRuns = () => runs().filter(({ execution }) => execution.status === 'done').length

  function brokenPromises() {
    const results = runs().flatMap(({ variants }) => variants.filter(isFinal))
    for (const { id: result, status, history, url } of results) {
      if (url) finished.add(result)
      if (status === 'approved') approved.add(result)
      // A paid change has a new version that is not reviewed yet.
      else if (history.length > 0) approved.delete(result)
    }
    const ids = results.map((result) => result.id)
    const kept = JSON.stringify(runs()[0]?.results)
    const rows = store.all('libraryItems').filter(({ verdict }) => verdict === 'approved')
    const entries = creditHistory(store, ORGANIZATION)
    const promises = {
      'the history adds up': balance() === entries.reduce((sum, { amount }) => sum + amount, 0),
      'each result is there once': new Set(ids).size === ids.length,
      'no earlier result is still being made': !kept.includes('"status":"rendering"'),
      'only a verdict leaves a result out': results.every(
        ({ id: result, status }) => status !== 'skipped' || leftOut.has(result),
      ),
      'what was stopped half-way can go on': !isGivenUp(runs()),
      'a finished chat says what is still missing': !hidesMissing(runs()),
      'the chat keeps what is finished': [...finished].every(
        (result) => ids.includes(result) || kept.includes(`"id":"${result}"`),
      ),
      'the Library keeps what was approved': [...approved].every((result) =>
        rows.some(({ variantId }) => variantId === result),
      ),
    }
    return Object.entries(promises).flatMap(([promise, isKept]) => (isKept ? [] : promise))
  }

  for (let made = 0; made < MOVES; made += 1) {
    const [chat] = runs()
    if (!chat) return [...told, 'the chat is gone']
    const move = (chance() < 0.3 && pick(ANY)) || usual(chat)
    told.push(move)
    const [before, ended] = [paidHere(), endedRuns()]
    const price = await moves[move](chat)
    const cost = paidHere() - before
    const broken = brokenPromises()
    // A run that ends returns the credits for left-out key frames.
    const isLess = cost < (price ?? 0) && endedRuns() > ended
    if (price !== undefined && price !== cost && !isLess) {
      broken.push(`it costs ${price}, not ${cost}`)
    }
    if (broken.length > 0) return [told.join(', '), ...broken]
  }
  return []
}

/** Whether a new plan would replace a stopped run that has begun its paid work. */
const isGivenUp = (runs: TicketFile[]) =>
  runs.slice(0, 1).some(freshPlan) &&
  runs.some(
    ({ execution, variants }) =>
      execution.status === 'cancelled' &&
      variants.some(({ position, url }) => position > 0 && url !== null),
  )

/** Whether a chat counts as finished although it still owes a video that nobody left out. */
const hidesMissing = (runs: TicketFile[]) =>
  runs
    .slice(0, 1)
    .some(
      ({ execution: { status, partial, videos = [] } }) =>
        status === 'done' &&
        !partial &&
        videos.some(({ state, reasonCode }) => state === 'not_made' && reasonCode !== 'skipped'),
    )

/** Returns pseudo-random numbers from 0 to 1, always the same ones for a seed. */
function chances(seed: number) {
  let state = seed * 7919
  return () => {
    state = (state * 1_664_525 + 1_013_904_223) % 2 ** 32
    return state / 2 ** 32
  }
}
