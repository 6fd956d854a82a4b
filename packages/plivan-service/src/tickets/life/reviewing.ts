import type { Variant, VariantPin } from '@plivan/contract/records/variant.ts'
import { refuse } from '../../http/refuse.ts'
import type { Shop } from '../shop.ts'
import { type TicketFile, withMessage, withRun } from '../ticket-file.ts'
import { finish } from './finishing.ts'
import { workOfRun } from './plan.ts'
import { withVariants } from './running.ts'
import { stagesOf } from './stages.ts'
import { notNow, runNews, type Turn, turn } from './turn.ts'

export interface Review {
  verdict: 'approve' | 'decline' | 'skip'
  variantIds: string[]
  message: string
  pins: VariantPin[] | undefined
  category: string | undefined
  userId: string | null
}

const STATUSES = { approve: 'approved', decline: 'declined', skip: 'skipped' } as const

/** The operator's verdict on results at the gate. The run goes on once nothing waits there. */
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

/** What nobody approved is left out, and the run is over. */
export function closeRound(file: TicketFile, at: string, shop: Shop): Turn {
  const variants = file.variants.map((variant) =>
    variant.status === 'approved' ? variant : { ...variant, status: 'skipped' as const },
  )
  return finish({ ...file, variants }, at, shop)
}

/** A finished video is made again with the operator's words as its note. */
export function changeDelivered(file: TicketFile, at: string, id: string, message: string): Turn {
  const video = file.variants.find((variant) => variant.id === id)
  if (!video) return notNow('This video cannot be changed any more.')
  const { step, version, name, keyframeUrl } = video
  const given = { message, pins: undefined, category: undefined, userId: null }
  const noted = withVerdict(video, at, { verdict: 'decline', variantIds: [id], ...given })
  const asked = withMessage(withVariants(file, [noted]), at, {
    role: 'user',
    text: message,
    quote: { variantId: id, version, name, ...(keyframeUrl && { pictureUrl: keyframeUrl }) },
  })
  const going = withRun(asked, {
    status: 'running',
    attempts: file.execution.attempts + 1,
    step: stagesOf(workOfRun(file)).find(({ makes }) => makes === step)?.key ?? null,
    startedAt: at,
    finishedAt: null,
    progress: 'Taking your notes',
  })
  return turn(going, runNews(going, 'execution.started', 'The change has started'))
}

function withVerdict(variant: Variant, at: string, given: Review): Variant {
  const { verdict, message, pins, category, userId } = given
  const { step, version, name } = variant
  const note = { step, version, message, at, ...(pins && { pins }) }
  const isDelivered = verdict === 'approve' && (step === 'video' || step === 'images')
  return {
    ...variant,
    status: STATUSES[verdict],
    ...(verdict === 'decline' && { feedback: [...variant.feedback, note] }),
    ...(isDelivered && { saved: { assetId: `asset-${variant.id}`, name } }),
    ...(category && variant.choices && { choices: { ...variant.choices, selected: category } }),
    reviewedAt: at,
    reviewedByUserId: userId,
    updatedAt: at,
  }
}
