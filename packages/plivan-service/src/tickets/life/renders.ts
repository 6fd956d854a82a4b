import type { Variant, VariantStep } from '@plivan/contract/records/variant.ts'
import { kindOf } from '../../products/product-kind.ts'
import { wantsMusic } from '../../words/refusals.ts'
import type { Creative, Shop } from '../shop.ts'
import { editedResultName, roundOfRun, type TicketFile, withVariants } from '../ticket-file.ts'
import { type Work, workOfRun } from '../work.ts'
import { nextPlace, noteOf, takeOf, creativeForNote, withChanges } from './changing.ts'
import { ideasFor, materialFor } from './material.ts'
import { NO_NAME, photographedProduct } from './photographed-product.ts'

export const runId = (file: TicketFile) => `${file.id}-run-${roundOfRun(file) + 1}`

/** The kinds to choose from for a product that the shop does not list. */
const KINDS = {
  label: 'What is it?',
  options: [
    { id: 'home', label: 'Something for the home' },
    { id: 'care', label: 'Body care' },
    { id: 'food', label: 'Food and drink' },
    { id: 'wear', label: 'Something to wear' },
  ],
}

/** The results of a new step, one for each that the plan asks for. They are not rendered yet. */
export function beginResults(
  file: TicketFile,
  at: string,
  step: VariantStep,
  work: Work,
  shop: Shop,
): Variant[] {
  if (step === 'product_samples') {
    const photo = work.shown?.photo ? shop.photoAddressOf(work.shown.photo) : null
    const [picture] = photo ? [ownPhoto(photo)] : shop.creatives('image', work.product)
    if (!picture) return []
    // Position 0, because a sample does not count as a result.
    const sample = resultOf(file, at, step, 0, picture)
    const { name = NO_NAME } = work.shown ?? {}
    // The request may say what the product is, as in "a video of my soap".
    const kind = photographedProduct(file)?.product.kind ?? kindOf({ name })
    const place = kind === 'kitchen' ? 'home' : kind
    const selected = KINDS.options.find(({ id }) => id === place)?.id ?? null
    return [
      {
        ...sample,
        name: nameOfSample(work),
        choices: { ...KINDS, selected },
        keyframeUrl: photo,
      },
    ]
  }
  const frames = file.variants.filter((variant) => variant.step === 'keyframes')
  // A video is made from each approved key frame.
  if (step === 'video' && frames.length > 0) {
    return frames
      .filter(({ status }) => status === 'approved')
      .map((frame) => ({
        ...resultOf(file, at, step, frame.position, creativeOf(frame, work, shop)),
        name: frame.name,
      }))
  }
  // A job that repeats one result of another job gets the idea of that result.
  const again = materialFor(work, shop).find(({ line }) => line === file.params.idea)
  if (again) return [resultOf(file, at, step, 1, again)]
  const edited = editedResultName(file)
  return ideasFor(work, shop).map((idea, place) => {
    // The order for a changed result describes it completely.
    if (!edited || work.order) return resultOf(file, at, step, place + 1, idea)
    const before = materialFor(work, shop).find(({ title }) => title === edited)
    const [creative = before ?? idea] = otherTakes(work, shop, before ?? idea)
    return { ...resultOf(file, at, step, place + 1, creative), name: edited }
  })
}

const nameOfSample = ({ shown }: Work) =>
  shown && shown.name !== NO_NAME ? shown.name : 'Your product'

const ownPhoto = (url: string): Creative => ({
  product: null,
  title: 'Your product',
  line: 'As it is in your photo',
  script: '',
  url,
  poster: url,
  seconds: null,
  width: null,
  height: null,
  ratio: null,
  frames: [],
  hasWords: false,
  hasMusic: false,
})

/** Other material for a changed result, of the same product and with the same wishes. */
function otherTakes(work: Work, shop: Shop, before: Creative, media = work.media) {
  const take = takeOf(before.line, work)
  const all = materialFor(work, shop, media).filter(
    ({ product, line }) => product === before.product && takeOf(line, work) === take,
  )
  const own = all.findIndex(({ line }) => line === before.line)
  return [...all.slice(own + 1), ...all.slice(0, Math.max(own, 0))]
}

/** Finds new material to replace a skipped result. Returns undefined if all of it was shown. */
export function unseenTake(
  variant: Variant,
  shown: readonly unknown[],
  work: Work,
  shop: Shop,
): Creative | undefined {
  const { status, url, media } = variant
  if (status !== 'skipped' || !url) return undefined
  const before = creativeOf(variant, work, shop)
  const take = takeOf(before.line, work)
  // Other ready films may have another shape, or be a copy without words.
  const isAlike = ({ ratio, script }: Creative) =>
    media === 'image' || (ratio === before.ratio && !script === !before.script)
  return materialFor(work, shop, media).find(
    (other) =>
      other.product === before.product &&
      !shown.includes(other.line) &&
      takeOf(other.line, work) === take &&
      isAlike(other),
  )
}

export const linesOf = (variants: readonly Variant[]) =>
  variants.flatMap(({ concept, history }) => [concept, ...history.map((made) => made.concept)])

function resultOf(
  file: TicketFile,
  at: string,
  step: VariantStep,
  position: number,
  creative: Creative,
): Variant {
  return {
    id: `${runId(file)}-${step}-${position}`,
    ticketId: file.id,
    position,
    name: creative.title,
    media: step === 'images' || step === 'product_samples' ? 'image' : 'video',
    step,
    version: 1,
    status: 'rendering',
    concept: creative.line,
    url: null,
    error: null,
    feedback: [],
    history: [],
    script: creative.script,
    keyframeUrl: null,
    ...(step === 'video' && workOfRun(file)?.isMuted && { music: 'removed' }),
    followed: null,
    made: null,
    reviewedAt: null,
    reviewedByUserId: null,
    createdAt: at,
    updatedAt: at,
  }
}

/** The material that a result shows. */
export function creativeOf(
  { concept, media, step, keyframeUrl }: Variant,
  work: Work,
  shop: Shop,
): Creative {
  if (step === 'product_samples' && keyframeUrl) return ownPhoto(keyframeUrl)
  const all = materialFor(work, shop, media)
  const found = all.find((creative) => creative.line === concept) ?? all[0]
  if (!found) throw new Error(`The shop has no ${media}`)
  return found
}

export function rendered(variant: Variant, at: string, work: Work, shop: Shop): Variant {
  const creative = creativeOf(variant, work, shop)
  const first = creative.frames[0]?.url ?? creative.poster
  // The sample of an unlisted product shows the operator's own photo.
  const ownPhoto = variant.step === 'product_samples' ? variant.keyframeUrl : null
  const music = variant.music === 'removed' ? 'removed' : 'on'
  return {
    ...variant,
    status: 'pending',
    ...(variant.step === 'product_samples' && { name: nameOfSample(work) }),
    url: variant.step === 'keyframes' ? first : (ownPhoto ?? creative.url),
    ...(variant.media === 'video' && {
      // A finished film has its own poster, which may not be one of its key frames.
      keyframeUrl: variant.step === 'video' ? creative.poster : first,
      keyframes: creative.frames.length > 1 ? creative.frames : null,
      caption: creative.hasWords ? 'shown' : 'none',
      music: variant.step === 'video' && creative.hasMusic ? music : 'none',
    }),
    updatedAt: at,
  }
}

/**
 * Begins the next version of a declined result, with material that no result has shown yet if there
 * is any.
 */
export function beginNextVersion(
  file: TicketFile,
  at: string,
  variant: Variant,
  shop: Shop,
): TicketFile {
  const noted = withChanges(file, variant, shop)
  const work = workOfRun(noted)
  if (!work) return file
  const before = creativeOf(variant, work, shop)
  const takes = otherTakes(work, shop, before, variant.media)
  const shown = linesOf(file.variants)
  const fresh =
    creativeForNote(variant, work, shop) ?? takes.find(({ line }) => !shown.includes(line))
  const begin = (now: TicketFile, next: Creative) =>
    withVariants(now, [nextVersion(variant, at, next)])
  if (fresh || variant.step === 'product_samples') return begin(noted, fresh ?? takes[0] ?? before)
  // When all material has been shown, the same idea is drawn in another setting.
  const place = nextPlace(variant)
  const moved = withChanges(noted, variant, shop, place)
  const drawn = creativeForNote(variant, workOfRun(moved) ?? work, shop, place)
  return begin(moved, drawn ?? takes[0] ?? before)
}

export function nextVersion(variant: Variant, at: string, fresh: Creative) {
  const { step, version, concept, url } = variant
  const feedback = noteOf(variant) ?? null
  const isNewest = (made: Variant['history'][number]) =>
    made.step === step && made.version === version
  // The operator may change an older version instead of the newest one.
  const newest = variant.history.find(isNewest) ?? { step, version, concept, url }
  const older = variant.history.filter((made) => !isNewest(made))
  return {
    ...variant,
    version: version + 1,
    inUse: null,
    status: 'rendering',
    concept: fresh.line,
    script: fresh.script,
    url: null,
    error: null,
    history: [...older, { ...newest, at, feedback }],
    ...(variant.music === 'removed' && wantsMusic(feedback ?? '') && { music: 'on' }),
    reviewedAt: null,
    reviewedByUserId: null,
    updatedAt: at,
  } satisfies Variant
}
