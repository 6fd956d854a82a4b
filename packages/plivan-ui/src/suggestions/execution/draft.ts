import { BRIEF_LABELS } from '@plivan/contract/brief-labels.ts'
import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { heldTree } from '../../campaigns/entry/meta-tree.ts'
import { isSamePage } from '../../campaigns/entry/same-page.ts'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { groupBy } from '../../lib/group-by.ts'
import { DAY, MINUTE } from '../../lib/times.ts'
import { chatStatus } from '../../work/reading/chat-status.ts'
import { PLIVAN_LABEL } from '../../work/reading/job-source.ts'
import { startFailure, startTicket } from '../../work/start/start-ticket.ts'
import {
  autonomyLevelFor,
  autonomyModeFor,
  DRAFT_SUBJECT,
  withinAutonomyLimit,
} from '../engine/levels.ts'
import { isLiveAd } from '../engine/snapshots.ts'
import { sharedNow, todayIso } from '../marks/days.ts'
import type { DoneBy, DoneLogState, DraftedRecord } from '../marks/done-log.ts'
import { draftCandidate } from '../marks/draft-candidate.ts'
import { draftLogEntry } from '../marks/entries.ts'
import {
  DRAFT_PICK_ID,
  DRAFT_VIDEOS,
  type DraftCandidate,
  draftedRecordOf,
} from '../marks/picks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { archiveTicket } from './archive-ticket.ts'
import { noteFor } from './notes.ts'
import { accountStatus, pausedByHand } from './proposals.ts'
import { madeRenders, rendersStore, withoutOrdered } from './renders.ts'
import { levelsNow, readSlotsAnew, saveLog } from './slots.ts'

const COPY = SUGGESTIONS_COPY.draft

/** How many drafts are remembered, to see which products have had their turn. */
const DRAFTED_MAX = 30

const todaysDraft = ({ drafted }: DoneLogState) => drafted.find(({ day }) => day === todayIso())

/** Distinguishes this window's claim of the day from those of other windows. */
const THIS_WINDOW = crypto.randomUUID()
/** A claim older than this belongs to a window that was closed. */
const CLAIM_LASTS_MS = 3 * MINUTE

/** When this window claimed the day. Undefined while it is not filing a task. */
let filingSince: number | undefined

/** Whether a claim still holds. The same window may claim again if its filing got no answer. */
const isBeingFiled = ({ by, at }: NonNullable<DraftedRecord['claim']>) =>
  by === THIS_WINDOW ? at === filingSince : serverTime() - at < CLAIM_LASTS_MS

/** Whether this window is filing the task, and so shows it as in progress. */
export const isFiledHere = ({ claim }: DraftedRecord) => claim?.by === THIS_WINDOW

/**
 * Returns why the videos of a draft failed, or undefined. Missing credits are no failure: the
 * videos can still be made in the same chat.
 */
function failureOf({ id }: Pick<DraftedRecord, 'id'>) {
  const { status, error, failureCode } = usePlivan.getState().tickets[id]?.execution ?? {}
  const isOver = status === 'failed' && failureCode !== 'not_enough_credits'
  return isOver ? error || COPY.failed : undefined
}

/**
 * Says what a draft that lacked credits is waiting for. This may now be the approval of something
 * else in its chat.
 */
export function waitReasonOf({ id }: Pick<DraftedRecord, 'id'>) {
  const { tickets, snapshots } = usePlivan.getState()
  const read = snapshots[id]
  // The board does not show the chats of colleagues.
  const ticket = tickets[id] ?? (read && summaryOfSnapshot(read))
  const { status, failureCode } = ticket?.execution ?? {}
  const lacksCredits = status === 'failed' && failureCode === 'not_enough_credits'
  return ticket && lacksCredits ? chatStatus(ticket).text : undefined
}

/** After an undo, Autopilot orders no other videos for this many days. */
const REST_DAYS = 7

export const isInRest = (day: string) => sharedNow().getTime() - Date.parse(day) < REST_DAYS * DAY

/** Whether Autopilot currently drafts nothing, because a draft was put off or undone. */
export const areDraftsPaused = ({ drafted, later }: DoneLogState) =>
  later[DRAFT_PICK_ID] !== undefined || drafted.some(({ day, undone }) => undone && isInRest(day))

interface DraftOfDay {
  /** The draft that was made today or is being filed. */
  record?: DraftedRecord | undefined
  /** What could be drafted. */
  candidate?: DraftCandidate | undefined
  /** Why today's first attempt failed. A person may try again. */
  failure?: string | undefined
}

/** Returns today's draft, or what could be drafted. `left` holds the slugs of products to skip. */
export function draftNow(log: DoneLogState, left: ReadonlySet<string> = new Set()): DraftOfDay {
  const record = todaysDraft(log)
  const failure = record && !record.undone ? failureOf(record) : undefined
  const isOver = record?.claim ? !isBeingFiled(record.claim) : failure !== undefined
  if (record && !isOver) return { record }
  // Waits for the account, which shows the product that sells best.
  if (rendersStore.getState().status !== 'ready' || accountStatus() === 'loading') return {}
  const { real } = useProductsStore.getState()
  const asked = record?.claim && real.find(({ slug }) => slug === record.product)
  // The claimed task may have been filed. Choosing another product could create a second draft
  // today.
  if (asked) return { candidate: { product: asked, ad: null, roas: null, why: record.why } }
  const candidate = draftCandidate({
    ads: heldTree()?.ads ?? [],
    productOfAd,
    products: withoutOrdered(real).filter(({ slug, stock }) => stock !== 0 && !left.has(slug)),
    renders: madeRenders(),
    older: rendersStore.getState().older,
    // Drafts that failed or were never filed do not count, so their products keep their turn.
    drafted: log.drafted.filter((draft) => !draft.claim && failureOf(draft) === undefined),
    now: sharedNow(),
  })
  return { candidate, failure }
}

/** The product that an ad sells, found by its video, its landing page or its campaign group. */
function productOfAd({ id, campaignId, creative }: MetaAd) {
  const { published, data } = campaigns().getSnapshot()
  const renderId = published.find(({ adId }) => adId === id)?.renderId
  const render = rendersStore.getState().items.find((item) => item.id === renderId)
  const group = data?.groups.find(({ campaignIds }) => campaignIds.includes(campaignId))
  const { real } = useProductsStore.getState()
  return (
    render?.productId ||
    render?.product ||
    real.find(({ link }) => isSamePage(link, creative?.link ?? ''))?.slug ||
    group?.productId ||
    undefined
  )
}

/** Slugs of the products that people have stopped advertising. */
export function stoppedProducts(): ReadonlySet<string> {
  const paused = pausedByHand()
  const adsOf = groupBy(heldTree()?.ads ?? [], (ad) => productOfAd(ad) ?? '')
  return new Set(
    [...adsOf].flatMap(([slug, ads]) =>
      ads.some(({ id }) => paused.has(id)) && !ads.some(isLiveAd) ? slug : [],
    ),
  )
}

/**
 * Slugs of products without a photo. Videos could only describe these in words. The plan says so,
 * but no one reads a plan that starts automatically.
 */
export const productsWithoutPhoto = () =>
  useProductsStore.getState().real.flatMap(({ slug, imageUrl }) => (imageUrl ? [] : slug))

interface Filing {
  candidate: DraftCandidate
  autoExecute: boolean
}

const draftTicketBody = ({
  candidate: {
    product: { name, slug },
    why,
  },
  autoExecute,
}: Filing): CreateTicket => ({
  title: Array.from(COPY.ticketTitle(DRAFT_VIDEOS, name)).slice(0, 200).join(''),
  request: [
    `${BRIEF_LABELS.product}: ${name} [${slug}]`,
    `${BRIEF_LABELS.make}: ${COPY.make(DRAFT_VIDEOS)}`,
    `${BRIEF_LABELS.notes}:`,
    COPY.picked(why, DRAFT_VIDEOS),
  ].join('\n'),
  priority: 'medium',
  labels: [PLIVAN_LABEL],
  attachmentIds: [],
  autoExecute,
  // Without this source, the plan would start unasked for members who allow that, although the card
  // names no price.
  source: 'autopilot',
})

const drafts = createOneAtATime()

/**
 * Files the task that makes videos of the product. Only one is filed a day, by a person or by
 * Autopilot.
 */
export const executeDraft = (candidate: DraftCandidate, by: DoneBy, page: string) =>
  drafts.run('draft', () =>
    fileDraft(candidate, by, page).finally(() => {
      filingSince = undefined
    }),
  )

async function fileDraft(
  candidate: DraftCandidate,
  by: DoneBy,
  page: string,
): Promise<ActionResult<{ record: DraftedRecord }>> {
  const isAuto = by === 'auto'
  const read = await resultOf(isAuto ? readSlotsAnew('log', 'levels') : readSlotsAnew('log'))
  if (!read.ok) return read
  const levels = levelsNow()
  if (isAuto && autonomyModeFor(levels, DRAFT_SUBJECT) !== 'auto') return NOTHING

  const claimed = await claimDay(candidate, by)
  if (!claimed.ok) return claimed
  const level = autonomyLevelFor(levels, DRAFT_SUBJECT)
  const autoExecute = isAuto && level === 'auto' && withinAutonomyLimit(DRAFT_SUBJECT)
  const { key } = claimed
  const started = await resultOf(
    startTicket(
      draftTicketBody({ candidate, autoExecute }),
      { surface: 'home_board' },
      { key, order: key },
    ),
  )
  if (!started.ok) {
    // Without an answer, the task may exist already. Keeps the claim, so that at first only this
    // window can retry.
    if (started.why !== 'unknown') await saveLog(withoutClaim)
    return 'error' in started ? { ...started, message: startFailure(started.error) } : started
  }
  const ticket = started.value
  if (!ticket) return NOTHING

  const now = sharedNow()
  const record = draftedRecordOf(candidate, ticket, by, now)
  const entry = draftLogEntry(candidate, record, page, { by, note: noteFor(by, level), now })
  const noted = await saveLog((log) => {
    const drafted = [record, ...withoutClaim(log).drafted].slice(0, DRAFTED_MAX)
    return { ...log, log: [entry, ...log.log], drafted }
  })
  if (noted.ok) {
    const message = COPY.started(ticket.number, DRAFT_VIDEOS, candidate.product.name)
    return { ok: true, record, message }
  }
  const archived = await archiveTicket(ticket.id, ticket.revision)
  const reason = 'message' in noted ? noted.message : ''
  const message = COPY.notFiled(ticket.number, archived.ok, reason)
  return { ok: false, why: 'refused', message, error: new Error(message) }
}

/** Claims the day before anything is paid for, so that only one of two windows files a draft. */
async function claimDay(
  candidate: DraftCandidate,
  by: DoneBy,
): Promise<ActionResult<{ key: string }>> {
  let key: string | undefined
  const now = sharedNow()
  const claimed = await saveLog((log) => {
    const { record: held, failure } = draftNow(log)
    key = undefined
    if (held || (by === 'auto' && (failure !== undefined || areDraftsPaused(log)))) return log
    const before = withoutClaim(log).drafted.filter(({ day }) => day === todayIso(now)).length
    const name = ['draft', todayIso(now), before, candidate.product.slug].join(' ')
    // Encoded, because the key is sent in a header.
    key = encodeURIComponent(name).slice(0, KEY_MAX)
    const ticket = { id: '', number: 0, revision: 0, title: '' }
    const claim = { by: THIS_WINDOW, at: now.getTime() }
    const record = { ...draftedRecordOf(candidate, ticket, by, now), claim }
    return { ...log, drafted: [record, ...withoutClaim(log).drafted] }
  })
  if (!claimed.ok) return claimed
  if (key === undefined) return NOTHING
  filingSince = now.getTime()
  return { ok: true, key }
}

const KEY_MAX = 64

const withoutClaim = (log: DoneLogState): DoneLogState => ({
  ...log,
  drafted: log.drafted.filter(({ claim }) => !claim),
})
