import { earlierVersion, type Variant } from '@plivan/contract/records/variant.ts'
import { drawnFrom, OrderedShapeSchema } from '../../media/made/made-files.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { currentResultOf } from '../../orders/current-result.ts'
import { filmWords, renamed, repriced, wordsOf } from '../../orders/drawn-creative.ts'
import { moodAfter } from '../../orders/moods.ts'
import { advertises, hasPrice, namesPrice, pricesIn, withNewPrice } from '../../orders/offer.ts'
import {
  type Changed,
  omit,
  type Order,
  type OrderedTake,
  type Shown,
  USUAL_CALL,
  USUAL_SIDE,
  type Wishes,
} from '../../orders/order.ts'
import { isOfTake } from '../../orders/ordered-creatives.ts'
import { ideasAbout } from '../../orders/own-product.ts'
import { readNote } from '../../orders/read-request.ts'
import { wishesInWords } from '../../orders/wishes-in-words.ts'
import { kindOf } from '../../products/product-kind.ts'
import { containsWords } from '../../reading/same-words.ts'
import { splitOffName } from '../../words/naming/split-off-name.ts'
import { partsToReplace } from '../../words/parts-to-replace.ts'
import { textSays } from '../../words/sayings.ts'
import { readResultNote } from '../meant/read-result-note.ts'
import { musicAt } from '../music.ts'
import type { Creative, Shop } from '../shop.ts'
import { planOfRun, type TicketFile } from '../ticket-file.ts'
import { argsOf, type Sent, type Work, workOf, workOfRun } from '../work.ts'
import { materialFor } from './material.ts'

/** The note on the newest version, out of a message that may be about several results. */
export function noteOf(variant: Variant) {
  const { feedback, version } = variant
  const message = feedback.findLast((note) => note.version === version)?.message
  return message && readResultNote(message, [variant]).note
}

/** The idea of a result, followed by its changes. This line identifies the result. */
export const changedLine = (before: string, wishes: Wishes, place?: number) => {
  const told = [wishesInWords(wishes), place && `place ${place}`].filter(Boolean).join(', ')
  const [idea = before] = before.split(' · ')
  return told ? `${idea} · ${told}` : idea
}

/** The wishes in the note on a declined result, together with earlier ones. */
function wishesFor(variant: Variant, work: Work, shop: Shop, place: number | undefined) {
  const before = takeAt(variant.concept, work, shop)
  const told = { line: variant.concept ?? '', script: variant.script ?? '', ...before }
  const heard = withMusic(told, drawnAt(variant.url))
  const asked = wishesIn([noteOf(variant) ?? ''], heard, work, shop)
  const isAsking =
    Object.keys(asked).length > 0 || place !== undefined || sentFor(variant, work) !== undefined
  return isAsking ? { ...before?.wishes, ...asked } : undefined
}

/** The place after a result's own, which gives it another background. */
export const nextPlace = ({ url, position }: Variant) => (drawnAt(url)?.look ?? position - 1) + 1

/** The place of the next version of a drawn result, if the note asks for another one. */
const placeAfter = (variant: Variant) =>
  drawnAt(variant.url) && wantsOtherPlace(noteOf(variant) ?? '') ? nextPlace(variant) : undefined

/** The photo or logo that was attached to the note on the newest version. */
function sentFor({ id, version }: Variant, { sent = {} }: Work): Sent | undefined {
  const { version: noted, ...brought } = sent[id] ?? { version: null }
  return noted === version ? brought : undefined
}

/** The idea of the next version. A picture that was sent along makes it unique. */
function lineAfter(variant: Variant, wishes: Wishes, work: Work, place: number | undefined) {
  const { concept, position, step, version } = variant
  const before = concept ?? ''
  const [idea] = before.split(/ · | With picture /)
  // Version numbers start again when a key frame becomes a film.
  const where = step === 'keyframes' ? ' in the key frame' : ''
  const sent = `${idea} With picture ${position}.${version + 1}${where}.`
  return changedLine(sentFor(variant, work) ? sent : before, wishes, place)
}

/** A finished video in the version that the Library uses, which may be an older one. */
export function withVersionInUse(
  video: Variant,
  work: Work,
  shop: Shop,
  inUse = video.saved?.version,
): Variant {
  const { step, version, concept, url, history, media, updatedAt: at } = video
  const used = earlierVersion(video, inUse)
  if (!used?.url) return video
  const material = materialFor(work, shop, media).find(({ line }) => line === used.concept)
  return {
    ...video,
    concept: used.concept,
    url: used.url,
    script: material?.script ?? null,
    keyframeUrl: material?.poster ?? null,
    music: musicAt(used.url, 'on'),
    history: [...history, { step, version, concept, url, at }],
  }
}

/** Describes a result of a chat before it is changed. */
export function currentResultOfVariant(
  { url, concept, music, step, history }: Variant,
  work: Work,
  shop: Shop,
) {
  const { media, product, shown } = work
  const files = [...materialFor(work, shop), ...shop.creatives(media, product)]
  const file = files.find((each) => each.url === url)
  const others = history.flatMap((made) =>
    made.step === step && made.url !== url ? made.version : [],
  )
  const isPriced = Boolean((shown ?? shop.product(product))?.price)
  const seen = { media, ...file, others, isPriced, ...(music === 'removed' && { hasMusic: false }) }
  const take = takeAt(concept, work, shop)
  const present = currentResultOf(
    seen,
    take && { ...wordsOnResult(take, work, shop), ...take.wishes },
  )
  return { ...present, isDraft: step === 'keyframes' || step === 'product_samples' }
}

/** What a result is made from. A ready film or picture is drawn again, but keeps its words. */
export function takeAt(idea: string | null, work: Work, shop: Shop): OrderedTake | undefined {
  const ready = shop.creatives(work.media, work.product).find(({ line }) => line === idea)
  return takeOf(idea, work) ?? (ready && takeFrom(ready))
}

/** The job that a result was drawn from. Undefined for a ready film or picture. */
export function drawnAs(idea: string | null, work: Work, shop: Shop) {
  const file = materialFor(work, shop).find(({ line }) => line === idea)
  return file && drawnAt(file.url)
}

const drawnAt = (url: string | null) => (url ? drawnFrom(nameInAddress(url)) : undefined)

function takeFrom({ title: name, line, script, says, seconds }: Creative): OrderedTake {
  const take = { name, line, script }
  if (says === undefined) return { ...take, hook: line }
  if (seconds === null) return { ...take, ...(says && { wishes: { lines: [says] } }) }
  if (!says) return { ...take, wishes: { lines: [] } }
  return { ...take, hook: /^.*?[.!?](?= )/.exec(says)?.[0] ?? says, script: says }
}

export type Told = Pick<OrderedTake, 'line' | 'script' | 'hook' | 'wishes'>

/** All words on a result, each under the name of the wish that changes it. */
export function wordsOnResult(
  { line, script, hook = line, wishes }: Told,
  { media, product, shown, order }: Work,
  shop: Shop,
) {
  if (media === 'image') return { lines: wishes?.lines ?? [order?.words ?? ''].filter(Boolean) }
  const about = shown ?? shop.product(product) ?? { name: '', price: '' }
  const { lines, call, name, price } = filmWords({ line: hook, script }, about, wishes)
  return {
    lines: wishes?.lines ?? lines,
    ending: call,
    name,
    price: wishes?.price ?? price,
    shop: wishes?.shop ?? shop.houseOf(product).name,
  }
}

type Drawn = ReturnType<typeof drawnAt>

/** Adds the music that a result has, so that "other music" can differ from it. */
export const withMusic = (told: Told, drawn: Drawn): Told => ({
  ...told,
  wishes: { ...(drawn?.music && { music: drawn.music }), ...told.wishes },
})

/**
 * Reads notes together with a result's present words, so that changing one line keeps the others.
 */
export const wishesIn = (notes: readonly string[], told: Told, work: Work, shop: Shop) =>
  notes.reduce<Wishes>((all, change) => {
    const now = { ...told, wishes: { ...told.wishes, ...all } }
    return { ...all, ...wishesOfChange(change, now, work, shop) }
  }, {})

function wishesOfChange(note: string, told: Told, work: Work, shop: Shop): Wishes {
  const { media, seconds, shown, product } = work
  const written = wordsOnResult(told, work, shop)
  const before = { seconds: told.wishes?.seconds ?? seconds, ...written }
  const { wishes: named, isPriceShown } = readNote(note, shop.products, before)
  const other = othersFor(note, told, written.lines, work, shop)
  // "Other words on screen: “Book now” at the end" says which words, unless they are there already.
  const isTold =
    (named.ending ?? written.ending) !== written.ending && textSays('wordsFollow', note)
  const asked = { ...(isTold ? omit(other, ['lines']) : other), ...named }
  if (media === 'video') {
    // New lines would bring back the usual call to action. If old lines stay, so does the ending.
    const isPart = !told.wishes?.lines && asked.lines?.some((line) => written.lines.includes(line))
    const isOwnEnd = isPart && written.ending !== USUAL_CALL
    return isOwnEnd ? { ending: written.ending, ...asked } : asked
  }
  // "Put the price at the top" moves the price that is already there.
  const isThere = Object.keys(asked).length > 0 && (asked.lines ?? written.lines).some(hasPrice)
  const isMissing = isPriceShown && !isThere
  const price = asked.price ?? (isMissing && (shown ?? shop.product(product))?.price)
  if (!price) return asked
  // On a picture, the price can only be one of the lines. “Only $22 today” keeps its other words.
  const present = priceOn(told, shown)
  const lines = (asked.lines ?? written.lines).map((line) => withNewPrice(line, present, price))
  const isNamed = lines.some((line) => namesPrice(line, price))
  return { ...asked, lines: isNamed ? lines : [...lines.filter((line) => !hasPrice(line)), price] }
}

/** Chooses the music or lines for "other music" and "other words", which do not say which. */
function othersFor(
  note: string,
  { wishes }: Told,
  written: readonly string[],
  { media, product, shown, seconds }: Work,
  shop: Shop,
): Wishes {
  const others = partsToReplace(note)
  const hasOtherMusic = media === 'video' && others.has('music')
  const music = hasOtherMusic && { music: moodAfter(wishes?.music) }
  // “Other words” also adds words to a film that has none. “Another opening” does not, because such a
  // film opens with a picture only.
  const isOfWords =
    written.length > 0
      ? others.has('words') || others.has('opening')
      : others.has('words') && media === 'video'
  // The shop may not list the product, or not any more.
  const described = shop.product(product) ?? (shown && { facts: [], kind: kindOf(shown), ...shown })
  if (!isOfWords || !described) return { ...music }
  const ideas = ideasAbout('video', described, { seconds })
  const present = ideas.findIndex(({ line }) => containsWords(line, written.join(' ')))
  const idea = ideas[(present + 1) % ideas.length]
  if (!idea) return { ...music }
  // An offer such as “20% off” stays, whatever else the film says.
  const first = written.findIndex((line) => !advertises(line) && !hasPrice(line))
  const offers = first < 0 ? written : written.slice(0, first)
  // A film gets all lines of the new script, because they belong together.
  const lines =
    media === 'video'
      ? [...offers, ...wordsOf(idea, described).lines]
      : [idea.line, ...written.filter((_, at) => at !== first)]
  return { ...music, lines }
}

/** Whether a note asks for another place, as in "Another background, and brighter". */
export const wantsOtherPlace = (note: string) => partsToReplace(note).has('place')

export const takeOf = (line: string | null, work: Work): OrderedTake | undefined =>
  changedAs(line, work)?.order.takes[0] ?? work.order?.takes.find((take) => isOfTake(line, take))

const changedAs = (line: string | null, { changed = [] }: Work) =>
  changed.find(({ order }) => order.takes.some((take) => isOfTake(line, take)))

/** The product as a result shows it, which a note may have changed since the plan was made. */
export const shownAs = (line: string | null, work: Work) =>
  changedAs(line, work)?.shown ?? work.shown

/** The creative that a note asks for, or undefined when any other take will do. */
export function creativeForNote(
  variant: Variant,
  work: Work,
  shop: Shop,
  place = placeAfter(variant),
) {
  const wishes = wishesFor(variant, work, shop, place)
  if (!wishes || shop.isPast) return undefined
  const material = materialFor(work, shop, variant.media)
  const line = lineAfter(variant, wishes, work, place)
  return material.find((creative) => creative.line === line)
}

/** Adds the changes from the note on a declined result to the plan that the run follows. */
export function withChanges(
  file: TicketFile,
  declined: Variant,
  shop: Shop,
  place = placeAfter(declined),
): TicketFile {
  const work = workOfRun(file)
  if (!work || shop.isPast) return file
  if (declined.step === 'product_samples')
    return withWork(file, applySampleNote(work, noteOf(declined) ?? '', shop) ?? work, shop)
  const wishes = wishesFor(declined, work, shop, place)
  const before = materialFor(work, shop, declined.media).find(
    ({ line }) => line === declined.concept,
  )
  if (!wishes || !before || creativeForNote(declined, work, shop, place)) return file
  const change = changeOf(before, declined, wishes, work, place)
  return withWork(file, { ...work, changed: [...(work.changed ?? []), change] }, shop)
}

/** The price on a result. Its words may name another one than the product has. */
function priceOn({ wishes, script }: Told, { price }: Pick<Shown, 'price'> = { price: '' }) {
  const words = wishes?.lines?.join('\n') ?? script
  const told = pricesIn(words).at(-1)?.written ?? price
  // A price such as "from $25", or "$25" beside an old price, is replaced as a whole.
  return wishes?.price || (namesPrice(price, told) ? price : told)
}

/** Applies a note on a sample to everything that will be made. Undefined if it changes nothing. */
export function applySampleNote(work: Work, said: string, shop: Shop): Work | undefined {
  const { order, shown } = work
  if (!order || !shown) return undefined
  const { name = shown.name, note } = splitOffName(said)
  const asked = order.takes.map((take) => {
    const wishes = wishesIn([note], take, work, shop)
    // "It costs $45" corrects the price, but adds none to a picture that was planned without.
    const isUntold = !textSays('puts', note) && !take.wishes?.lines?.some(hasPrice)
    return work.media === 'image' && wishes.price && isUntold ? omit(wishes, ['lines']) : wishes
  })
  const isAsking = name !== shown.name || asked.some((wishes) => Object.keys(wishes).length > 0)
  if (!isAsking) return undefined
  const takes = order.takes.map((take, at) => {
    const named = renamed(take, shown.name, name)
    const wishes = { ...take.wishes, ...asked[at] }
    return repriced({ ...named, wishes }, priceOn(take, shown), wishes.price)
  })
  const price = asked[0]?.price ?? shown.price
  return { ...work, order: { ...order, takes }, shown: { ...shown, name, price } }
}

/** Stores a photo or logo that was attached to a note on results. Their next version shows it. */
export function withSent(
  file: TicketFile,
  noted: Variant[],
  { url, ...sent }: Sent & { url: string },
  shop: Shop,
) {
  const work = workOfRun(file)
  if (!work) return file
  // A photo or logo that is sent for a sample appears in all results.
  const [sample] = noted.filter(({ step }) => step === 'product_samples')
  if (sample && work.shown) {
    const variants = file.variants.map((each) =>
      each.id === sample.id && sent.photo ? { ...each, keyframeUrl: url } : each,
    )
    return withWork({ ...file, variants }, { ...work, shown: { ...work.shown, ...sent } }, shop)
  }
  const added = Object.fromEntries(noted.map(({ id, version }) => [id, { ...sent, version }]))
  return withWork(file, { ...work, sent: { ...work.sent, ...added } }, shop)
}

/** Sets the length of the work, because the next version is as long as the one that it changes. */
export function withLength(file: TicketFile, seconds: number, shop: Shop) {
  const work = workOfRun(file)
  return work ? withWork(file, { ...work, seconds }, shop) : file
}

function withWork(file: TicketFile, work: Work, shop: Shop): TicketFile {
  const changed = planOfRun(file)
  if (!changed) return file
  const planSteps = changed.planSteps.map((step) =>
    workOf(step.args) ? { ...step, args: { ...step.args, ...argsOf(work, shop) } } : step,
  )
  const plans = file.plans.map((plan) => (plan === changed ? { ...plan, planSteps } : plan))
  return { ...file, plans }
}

interface Change {
  /** What the result was made from. */
  take: OrderedTake
  shown: Shown
  order: Omit<Order, 'takes'>
  drawn: Drawn
  /** The new idea, which identifies the result. */
  line: string
  wishes: Wishes
  isElsewhere: boolean
  sent?: Sent | undefined
}

/**
 * Builds the material for a changed result. Everything that the note does not mention stays the
 * same.
 */
export function remakeResult(change: Change) {
  const { take, shown, order, drawn, line, wishes, isElsewhere, sent } = change
  // Another place would also choose other music, so a film keeps its own.
  const place = { isElsewhere, ...(drawn?.music && { music: drawn.music }) }
  const next = {
    ...take,
    hook: take.hook ?? take.line,
    line,
    wishes: { ...(isElsewhere && place), ...take.wishes, ...wishes },
  }
  return {
    shown: { ...shown, ...sent, price: wishes.price ?? shown.price },
    order: {
      ...order,
      look: drawn && drawn.look + (isElsewhere ? 1 : 0),
      takes: [repriced(next, priceOn(take, shown), wishes.price)],
    },
  }
}

function changeOf(
  before: Creative,
  variant: Variant,
  wishes: Wishes,
  work: Work,
  place: number | undefined,
): Changed {
  const shape = OrderedShapeSchema.safeParse(before.ratio).data ?? '9:16'
  const unknown = { name: before.title, price: '', photo: null }
  const made = remakeResult({
    take: takeOf(before.line, work) ?? takeFrom(before),
    shown: shownAs(before.line, work) ?? unknown,
    order: { side: USUAL_SIDE, words: '', ...work.order, shape },
    drawn: drawnAt(before.url),
    line: lineAfter(variant, wishes, work, place),
    wishes,
    isElsewhere: place !== undefined,
    sent: sentFor(variant, work),
  })
  const look = made.order.look ?? place ?? 0
  return { media: variant.media, seconds: work.seconds, look, ...made }
}
