import type { Variant, VariantPin } from '@plivan/contract/records/variant.ts'
import { refuse } from '../../http/refuse.ts'
import { itemIdOf } from '../../library/stored-item.ts'
import type { Shop } from '../shop.ts'
import { type TicketFile, withMessage, withRun, withVariants } from '../ticket-file.ts'
import { workOfRun } from '../work.ts'
import { withVersionInUse } from './changing.ts'
import { finish, isFinal, retoldResult } from './finishing.ts'
import { stagesOf } from './stages.ts'
import { notNow, runNews, type Turn, turn } from './turn.ts'

export interface Review {
  verdict: 'approve' | 'decline' | 'skip'
  variantIds: string[]
  message: string
  pins: VariantPin[] | undefined
  category: string | undefined
  /** The approved version. Defaults to the newest. */
  version?: number | undefined
  /** The name that a result was given in the Library before its approval. */
  nameOf?: (result: Variant) => string | null | undefined
  userId: string | null
}

const STATUSES = { approve: 'approved', decline: 'declined', skip: 'skipped' } as const

/** Judges results that wait for review. The run continues once no result is waiting. */
export function review(file: TicketFile, at: string, given: Review): Turn {
  const { status, gate } = file.execution
  const judged = file.variants.filter(({ id }) => given.variantIds.includes(id))
  const isOpen = (variant: Variant) =>
    variant.step === gate && (variant.status === 'pending' || variant.status === 'failed')
  if (status !== 'waiting_review' || judged.length === 0 || !judged.every(isOpen)) {
    return notNow('These results no longer wait for a verdict. Look again.')
  }
  if (given.verdict === 'approve') {
    if (judged.some((variant) => variant.status === 'failed')) {
      return notNow('There is nothing to approve yet. Have it made again, or leave it out.')
    }
    if (judged.some(({ choices }) => choices && !given.category)) {
      return refuse('VALIDATION', 'Say first what this product is.', { field: 'category' })
    }
  }
  const reviewed = withVariants(
    file,
    judged.map((variant) => withVerdict(variant, at, given)),
  )
  const news = runNews(file, 'variants.reviewed', 'Your review was saved')
  if (reviewed.variants.some(isOpen)) return turn(reviewed, news)
  const going = withRun(reviewed, { status: 'running', gate: null, progress: 'Taking your notes' })
  return turn(going, news, runNews(going, 'execution.started', 'The work goes on'))
}

/** Skips all results that are not approved, and ends the run. */
export function closeRound(file: TicketFile, at: string, shop: Shop): Turn {
  const variants = file.variants.map((variant) =>
    variant.status === 'approved' ? variant : { ...variant, status: 'skipped' as const },
  )
  return finish({ ...file, variants }, at, shop)
}

/** Makes a finished video again, with the operator's words as the note. */
export function changeDelivered(
  file: TicketFile,
  at: string,
  id: string,
  message: string,
  shop: Shop,
): Turn {
  const video = file.variants.find((variant) => variant.id === id)
  const work = workOfRun(file)
  if (!video || !work) return notNow('This video cannot be changed any more.')
  const used = withVersionInUse(video, work, shop)
  const { step, name, keyframeUrl, saved } = used
  const version = saved?.version ?? used.version
  const given = { message, pins: undefined, category: undefined, userId: null }
  const noted = withVerdict(used, at, { verdict: 'decline', variantIds: [id], ...given })
  const asked = withMessage(withVariants(file, [noted]), at, {
    role: 'user',
    text: message,
    quote: { variantId: id, version, name, ...(keyframeUrl && { pictureUrl: keyframeUrl }) },
  })
  const going = withRun(asked, {
    status: 'running',
    attempts: file.execution.attempts + 1,
    step: stagesOf(work).find(({ makes }) => makes === step)?.key ?? null,
    startedAt: at,
    finishedAt: null,
    progress: 'Taking your notes',
  })
  return turn(going, runNews(going, 'execution.started', 'The change has started'))
}

interface MusicSwitch {
  variantId: string
  on: boolean
  /** The address of the film as it is now. */
  film: string
  /** The address of the same film with its music switched on or off. */
  url: string
}

export function switchMusic(file: TicketFile, given: MusicSwitch, shop: Shop): Turn {
  const { variantId, on, film, url } = given
  const video = file.variants.find(({ id }) => id === variantId)
  const isNewest = video?.url === film
  if (!video || (isNewest && (video.music ?? 'none') === 'none')) {
    return notNow('There is no music in this.')
  }
  const history = video.history.map((made) => (made.url === film ? { ...made, url } : made))
  const newest: Partial<Variant> = isNewest ? { url, music: on ? 'on' : 'removed' } : {}
  const changed = withVariants(file, [{ ...video, history, ...newest }])
  return turn(retoldResult(changed, shop), {
    type: 'variants.reviewed',
    message: on ? 'Music on' : 'Music off',
  })
}

function withVerdict(variant: Variant, at: string, given: Review): Variant {
  const { verdict, message, pins, category, userId } = given
  const { step, version, name, saved } = variant
  const note = { step, version, message, at, ...(pins && { pins }) }
  const isDelivered = verdict === 'approve' && isFinal(variant)
  const known = {
    assetId: itemIdOf(variant),
    name: given.nameOf?.(variant) ?? name,
    version,
    ...saved,
  }
  // While an approved result is changed, its saved version still counts as approved.
  const isKept = isDelivered || (saved && variant.status === 'approved')
  return {
    ...variant,
    status: STATUSES[verdict],
    ...(verdict === 'decline' && { feedback: [...variant.feedback, note] }),
    ...(isKept && { saved: isDelivered ? { ...known, version: given.version ?? version } : known }),
    ...(category && variant.choices && { choices: { ...variant.choices, selected: category } }),
    reviewedAt: at,
    reviewedByUserId: userId,
    updatedAt: at,
  }
}
