import { isDeepStrictEqual } from 'node:util'
import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { nameInAddress } from '../../media/public-files.ts'
import type { Job } from '../../orders/job.ts'
import { NOBODY_FILMED } from '../../orders/nobody-filmed.ts'
import { advertises, changesTerms } from '../../orders/offer.ts'
import { omit, SECONDS_MIN, type Shown, type Wishes } from '../../orders/order.ts'
import { ideasAbout, keepIdeas, withMaterial, USUAL_SHAPE } from '../../orders/own-product.ts'
import { quotesIn } from '../../orders/quotes.ts'
import { ownWordsIn, themeOf } from '../../orders/read-brief.ts'
import { readNote } from '../../orders/read-request.ts'
import { unsupportedRules, wishesOfRules } from '../../orders/read-rules.ts'
import { keepsOrder, openWizardOrder, wizardOrder } from '../../orders/wizard-order.ts'
import { timesMade } from '../../scripts/write-scripts.ts'
import { textSays } from '../../words/sayings.ts'
import { resultsMeant } from '../meant/results-meant.ts'
import type { Shop } from '../shop.ts'
import {
  isGift,
  isStoppedHalfway,
  latestRequest,
  openRequests,
  type TicketFile,
} from '../ticket-file.ts'
import { argsOf, type Work, workOfPlan } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { wishesIn } from './changing.ts'
import { changedResults, joinAlike, editsOf, newWishesFor, startOfChange } from './editing.ts'
import { type EditedResult, workOfResult } from './finished.ts'
import { leftOut, wordsSincePlan } from './left-out.ts'
import { ideasFor, ideaTitlesOf, inNewPictures } from './material.ts'
import { notesAbout, notesIn, withNotesApart } from './notes-on-results.ts'
import { isPriceNewer, offerOn, withOfferAllowed } from './offer-on-ad.ts'
import { openingIn, ownWords } from './own-idea.ts'
import {
  isUnnamed,
  logoOfChat,
  nameInFilms,
  NO_NAME,
  unlistedProduct,
} from './photographed-product.ts'
import { changeWords, makingWords, namesOf } from './plan-words.ts'
import { ideasIn } from './questions.ts'
import { traitsOfResult, wantedAds } from './wanted-ads.ts'
import { photosByProduct, productIn, productUnnamed } from './which-product.ts'
import { traitsOfFollowed, wordsWhenFollowing, workFromItem } from './work-from-item.ts'

export interface Planned {
  plan: Plan
  /**
   * Whether the plan covers everything that was asked for. Its brief only names gaps that are new.
   */
  isWhole: boolean
  /** Whether exactly this was ordered before, which the operator may have forgotten. */
  isAgain: boolean
}

/**
 * Makes a plan for the latest request. Keeps the `picked` idea, even if the product was edited and
 * has other ideas by now.
 */
export function planFor(
  file: TicketFile,
  at: string,
  shop: Shop,
  picked: string | null = null,
): Planned {
  const request = latestRequest(file)
  const changed = workChanged(file, shop)
  const results = changedResults(file, shop)
  // Several results with the same words would all move on to the same place.
  const edited =
    results.length > 1 ? results : results.map((each) => startOfChange(file, changed, each, shop))
  const edits = editsOf(file, changed, edited, shop)
  const isEdit = edits.length > 0
  const isNew = !isEdit && workFromItem(file) === undefined
  // A change keeps everything else about a result, so there are no assumptions to list.
  const asked = isEdit ? [] : onlyMeant(workAsked(file, shop), edited)
  const work = isEdit ? edits : workSettled(file, asked, shop, picked)
  const isOfFinished = isEdit || wantedAds(file, shop).some(({ repeats }) => repeats)
  const isAgain = isOfFinished && work.every((job) => ideasFor(job, shop).every(shop.isMade))
  const planSteps =
    work.length > 0 ? makingSteps(work, { isNew, isFree: isGift(file) }, shop) : FIGURES_STEPS
  const words = {
    ...(work.length > 0 ? makingWords(work, shop) : FIGURES_WORDS),
    ...(isEdit &&
      changeWords(
        edits,
        edited.map((each) => ({ ...each, wishes: newWishesFor(file, each, shop) })),
      )),
    ...wordsWhenFollowing(file),
  }
  const heard = isEdit ? withNotesApart(file, shop) : [file]
  const leftOf = (newest?: string[]) => [
    ...new Set(heard.flatMap((each) => leftOut(each, shop, newest))),
  ]
  const left = leftOf()
  const plan: Plan = {
    id: `${file.id}-plan-${file.plans.length + 1}`,
    ticketId: file.id,
    requestId: request.id,
    revision: request.revision,
    ...words,
    brief: [
      ...(isAgain ? [ORDERED_BEFORE] : []),
      ...leftOf(wordsSincePlan(file)),
      ...unkeptRulesNote(asked, shop),
      ...missingNameNote(asked, shop),
      words.brief,
      ...droppedWorkNote(file),
      ...(isStoppedHalfway(file) ? [REPLACES_STOPPED] : []),
    ].join(' '),
    steps: planSteps.map(({ label }) => label),
    assumptions: [
      ...assumptionsOf(asked, work),
      ...missingPhotoNote(work),
      ...(isNew && !orderedWork(file, shop) ? reusedWordsNote(file, work, shop) : []),
      ...(wantsPeople(request.text) && orderedWork(file, shop) ? [NOBODY_FILMED] : []),
    ],
    inYourWords: ownWords(file, shop),
    references: [],
    change: isEdit ? changeIn(file, edited, shop) : null,
    notCarried: [],
    made: [],
    planSteps,
    status: 'proposed',
    model: null,
    usage: null,
    createdAt: at,
    approvedAt: null,
  }
  return { plan, isWhole: left.length === 0, isAgain }
}

const ORDERED_BEFORE =
  'Exactly this was ordered before. Approve the plan only if you want it again.'

const REPLACES_STOPPED =
  'This replaces the work that you stopped. What was drawn for it stays paid.'

/** Tells the operator that the newest words have replaced an order that was still open. */
function droppedWorkNote({ plans, requests }: TicketFile) {
  const [before, waited] = [requests.at(-2), plans.at(-1)]
  if (before?.analysisState !== 'cancelled') return []
  const isPlanned = waited?.status === 'superseded'
  // If the chat has begun anew since, its earlier requests have no text, and may be finished.
  if (!isPlanned && !before.text) return []
  const what = isPlanned ? `The earlier plan, “${waited.title}”,` : 'What you asked for before'
  return [`${what} is dropped. You can ask for it again afterwards.`]
}

/**
 * Names the rules that cannot be followed. They do not hold up the plan, because every order of the
 * shop would have to wait.
 */
function unkeptRulesNote(asked: Work[], shop: Shop) {
  const rules = new Set(asked.flatMap((job) => unsupportedRules(shop.rules(job.product), job)))
  const named = [...rules].map((rule) => `“${rule.replace(/\.$/, '')}”`).join(' or ')
  return named ? [`Of your rules, I cannot promise ${named}.`] : []
}

/**
 * A film ends with the name of its product. A product from the sign-up may have no name, but the
 * plan does not wait for one.
 */
const missingNameNote = (asked: Work[], shop: Shop) =>
  asked.some(
    ({ media, product }) => media === 'video' && isUnnamed(shop.product(product)?.name ?? ''),
  )
    ? ['I do not know what your product is called. Name it under Settings, Products.']
    : []

/**
 * Describes the change. The film is made again, so it loses the text, cuts and crop added in the
 * editor.
 */
function changeIn(file: TicketFile, edited: EditedResult[], shop: Shop): Plan['change'] {
  const notes = notesIn(file, shop).filter((note) =>
    edited.some((each) => notesAbout(file, each, [note]).length > 0),
  )
  const isSame = notes.every(({ results }) => isDeepStrictEqual(results, notes[0]?.results))
  const told = notes.map(({ request, note }) => (isSame ? note : request.text))
  return {
    changes: [...new Set(told)].join(' · '),
    keeps: edited.some(({ told }) => told.hadText === true)
      ? 'Everything else stays as it is, without the text, cuts and crop from the editor.'
      : 'Everything else stays as it is.',
    items: [],
  }
}

/**
 * Adds everything that the new work is made from, such as the idea, the wishes, the prices and the
 * photo.
 */
function workSettled(file: TicketFile, asked: Work[], shop: Shop, picked: string | null): Work[] {
  const isOrder = orderedWork(file, shop) !== undefined
  const { wishes } = askedIn(file, shop)
  const jobs = wantedAds(file, shop)
  const isSame = openRequests(file).some(({ text }) => textSays('same', text))
  // An order's length is already paid for, so the operator's words cannot change it.
  const ordered = (said: Wishes) => (isOrder ? omit(said, ['seconds']) : said)
  const earlier = file.plans.flatMap(workOfPlan)
  const like = traitsOfFollowed(file, shop)
  const isLost = picked !== null && asked.every(({ idea }) => idea === null)
  const opening = openingIn(file, shop) ?? like.opening ?? (isLost ? picked : undefined)
  const common = {
    shop,
    idea: like.idea,
    followed: like.story,
    look: like.look,
    earlier,
    unlisted: unlistedBeside(asked, file, shop),
    labels: file.labels,
    made: shop.isPast ? [] : madeIn(file),
    logo: logoOfChat(file),
    opening,
    isAdded: addsToOffer(file),
    isPriceNewer: isPriceNewer(file),
  }
  const quoted = ownWords(file, shop, ['idea']).flatMap(quotesIn)
  const said = quoted.length === 0 && opening && advertises(opening) ? [opening] : quoted
  const photos = photosByProduct(file, shop)
  const waited = jobs.some(({ ideas }) => ideas) ? plansWaited(file).flatMap(workOfPlan) : []
  const work = asked.reduce<Work[]>((all, named, at) => {
    const alike = earlierIdeas(named, all, shop)
    const taken = isSame ? [] : alike
    const job = taken.includes(named.idea ?? '') ? { ...named, idea: null } : named
    const { each: own, ideas, repeats } = jobs[at] ?? {}
    const repeated = repeats && traitsOfResult(repeats.result, shop)
    const apart = own?.map(ordered)
    const before = repeated?.before ?? orderBefore(file, job)
    const rules = wishesOfRules(shop.rules(job.product), job, before)
    const last =
      repeated?.finished?.shown ?? earlier.findLast((work) => work.product === job.product)?.shown
    // The operator's quoted words open a video, and are all that a picture says.
    const lines = job.media === 'image' && said.length > 0 ? { lines: said } : {}
    const { offer, alone } = offerOn(job, { said, finished: repeated?.finished }, file, shop)
    const each = (alone ? undefined : changesToScripts(file, job, shop, apart)) ?? apart
    const next = withMaterial(job, {
      ...common,
      ...repeated,
      made: [...common.made, ...taken],
      before,
      offer,
      photo: photos.get(job.product) ?? photoSentBefore(file, last, job.product),
      // An ad that repeats a finished one has its idea, whatever a waiting plan has shown.
      kept: repeated ? [] : ideas ? withPicked(ideas, job) : isSame ? alike : [],
      seen: repeated ? [] : earlierIdeas(named, waited, shop),
      wishes: {
        ...like.wishes,
        // A finished ad keeps its words, unless its offer changes.
        ...(repeated && !changesTerms(offer)
          ? omit(rules, ['lines'])
          : withOfferAllowed(rules, offer, job.media)),
        ...lines,
        ...ordered(wishes),
        ...(alone && { lines: [alone] }),
      },
      each,
    })
    if (repeats) return [...all, { ...next, ideas: [repeats.idea] }]
    return [...all, file.referenceAsset?.recreate ? inNewPictures(next, shop) : next]
  }, [])
  return jobs.some(({ repeats }) => repeats) ? joinAlike(work) : work
}

/**
 * The product that the shop does not list. In "two videos, one for the lamp", the name is that of
 * the other one.
 */
function unlistedBeside(asked: readonly Work[], file: TicketFile, shop: Shop) {
  const unlisted = unlistedProduct(file, shop)
  const isTaken = asked.some(({ product }) => shop.product(product)?.name === unlisted?.name)
  return unlisted && isTaken ? { ...unlisted, name: NO_NAME } : unlisted
}

/**
 * The ideas that earlier jobs use for the same product. Two videos of one product differ, even if
 * one is shorter.
 */
const earlierIdeas = ({ media, product }: Work, before: Work[], shop: Shop) =>
  before
    .filter((job) => job.media === media && job.product === product)
    .flatMap((job) => ideaTitlesOf(job, shop))

/** The plans since the last round. The operator may have rejected some of their ideas. */
function plansWaited(file: TicketFile) {
  const [first] = openRequests(file)
  return file.plans.filter(
    ({ revision, change }) => change === null && revision >= (first?.revision ?? 0),
  )
}

/** Replaces a refused idea with the one that the operator picked. */
const withPicked = ([first = null, ...others]: NonNullable<Job['ideas']>, { idea }: Work) => [
  first ?? (idea !== null && !others.includes(idea) ? idea : null),
  ...others,
]

/**
 * The changes to the words that an order already has. They are read like changes to a finished
 * result.
 */
function changesToScripts(file: TicketFile, job: Work, shop: Shop, each: readonly Wishes[] = []) {
  const { wordings } = askedIn(file, shop)
  if (!job.order || wordings.length === 0) return undefined
  const takes = job.order.takes.map((take) => ({ ...take, id: take.name, media: job.media }))
  return takes.map((take, at): Wishes => {
    if (job.media === 'video' && !take.script) return each[at] ?? {}
    const said = wordings.reduce<Wishes>((all, text) => {
      // "Add “Free shipping” to the first one" does not change the others.
      const { results, note } = resultsMeant(text, takes, shop.products)
      if (!results.includes(take)) return all
      const told = { ...take, wishes: { ...take.wishes, ...all } }
      return { ...all, ...wishesIn([note], told, job, shop) }
    }, {})
    const { lines = each[at]?.lines, ending, name, shop: house } = said
    // "Without words" removes the closing words too.
    const isEnded = ending !== undefined && lines?.length !== 0
    // If only the ending changes, the other lines stay as they are written.
    return { name, shop: house, ...each[at], lines, ...(isEnded && { ending }) }
  })
}

/**
 * Whether new words are added to those of the offer. "Add “Free shipping”" keeps the "Easter" on a
 * picture for Easter.
 */
function addsToOffer(file: TicketFile) {
  const there = 'A line'
  const requests = openRequests(file).map(({ text }) => ownWordsIn(text))
  const first = requests.findIndex((text) => quotesIn(text).length > 0)
  const before = { seconds: SECONDS_MIN, lines: [there] }
  const { lines = [] } = readNote(requests[first] ?? '', [], before).wishes
  return first > 0 && lines.includes(there)
}

/**
 * The earlier order that a new one continues, so that a chat with square videos stays square. If
 * the earlier shapes differ, only an order for the same product counts. Videos and pictures each
 * have their own shape.
 */
function orderBefore({ plans }: TicketFile, { media, product }: Work) {
  const alike = plans
    .map((plan) => workOfPlan(plan).filter((work) => work.media === media))
    .findLast((work) => work.some(({ order }) => order))
  const [first, ...others] = alike ?? []
  const same = alike?.find((work) => work.product === product)
  const isShared = others.every(({ order }) => order?.shape === first?.order?.shape)
  return (same ?? (isShared ? first : undefined))?.order
}

/**
 * The photo of an earlier ad, if it was sent for that ad in this chat. Otherwise new ads show the
 * shop's own, which may have changed.
 */
function photoSentBefore(file: TicketFile, earlier: Shown | undefined, product: string | null) {
  const open = openRequests(file)
  if (open.some(({ text }) => textSays('shopPhoto', text))) return undefined
  // The operator may have said since then that the photo shows another product.
  const isOther = ({ key }: MessageAttachment) =>
    file.photoProducts?.some((each) => each.key === key && each.product !== product)
  return file.messages
    .filter(({ revision }) => revision < file.requests.length - open.length)
    .flatMap(({ attachments }) => attachments.filter((each) => !isOther(each)))
    .flatMap(({ url }) => nameInAddress(url) ?? [])
    .find((photo) => photo === earlier?.photo)
}

const RunSchema = z.object({ variants: z.array(z.object({ name: z.string() })).default([]) })
/** A round of several jobs has one result for each job. */
const RoundSchema = RunSchema.extend({ results: z.array(RunSchema).default([]) })

/** The names of all results of the chat's rounds. */
const madeIn = ({ results }: TicketFile) =>
  results.flatMap(({ result }) => {
    const round = RoundSchema.safeParse(result).data
    const runs = round ? [round, ...round.results] : []
    return runs.flatMap(({ variants }) => variants.map(({ name }) => name))
  })

/** What the planner decided because the operator did not say. Wizard orders leave nothing open. */
function assumptionsOf(asked: Work[], work: Work[]) {
  if (!asked.some(({ media, order }) => media === 'video' && !order)) return []
  const videos = work.filter(({ media }) => media === 'video')
  const takes = videos.flatMap(
    ({ order }) =>
      order?.takes.map(({ wishes }) => ({
        isTall: (wishes?.shape ?? order.shape) === USUAL_SHAPE,
        isSilent: wishes?.music === null,
      })) ?? { isTall: true, isSilent: false },
  )
  const tall = videos.length < work.length ? 'Tall for video, 9:16' : 'Tall, 9:16'
  // Lists only what all videos share. If they differ, the operator asked for that.
  return [
    ...(takes.every(({ isTall }) => isTall) ? [tall] : []),
    ...(takes.every(({ isSilent }) => isSilent) ? ['Without music'] : []),
    ...(takes.some(({ isSilent }) => isSilent) ? [] : ['With music']),
  ]
}

/** The work of an order from the wizard or the Library, which leaves nothing to decide. */
const orderedWork = (file: TicketFile, shop: Shop) => wizardOrder(file, shop) ?? workFromItem(file)

/** Whether a video from the wizard shows a person talking, or a person's hands. */
const wantsPeople = (request: string) =>
  /^Video \d+ · (?:.*, full sentences|(?:Touch|POV skit) · .*)$/m.test(request)

/** Warns the operator before the payment that there is no photo. */
const missingPhotoNote = (work: Work[]) =>
  work.some(({ shown }) => shown?.photo === null)
    ? ['There is no photo, so it is made of words. Add one to see the product']
    : []

/**
 * Tells the operator before the payment that earlier words are used again. Wizard orders need no
 * such note, because the wizard shows all words. Neither do words that the operator wrote.
 */
function reusedWordsNote(file: TicketFile, work: Work[], shop: Shop) {
  const [same, another] = wantedAds(file, shop).flatMap(({ repeats }) => repeats?.result ?? [])
  // A ready-made picture is drawn again, so it keeps only its idea.
  const isRedrawn = same?.media === 'image' && traitsOfResult(same, shop).look === undefined
  const kept = isRedrawn ? 'idea' : 'words and pictures'
  if (another) return [`With the ${kept} of the finished ones, which stay as they are`]
  if (same) return [`With the ${kept} of “${same.name}”, which stays as it is`]
  const isOld = work.some(
    ({ media, product, order }) =>
      media === 'video' &&
      order?.takes.some(
        ({ line, wishes }) => !wishes?.lines && timesMade(line, shop.made(product)) > 0,
      ),
  )
  return isOld ? ['Words from earlier videos, in other pictures. Write your own for new ones'] : []
}

/** The work for one changed result, with the length that is asked for now. */
function workChanged(file: TicketFile, shop: Shop): Work {
  const { jobs, seconds } = askedIn(file, shop)
  const [{ media } = { media: 'video' as const }] = jobs
  const work = { media, count: 1, product: productIn(file, shop), seconds, idea: null }
  return workFromItem(file) ?? work
}

function workAsked(file: TicketFile, shop: Shop): Work[] {
  const ordered = orderedWork(file, shop)
  if (ordered) return [ordered]
  const { answers } = latestRequest(file)
  const { seconds, wishes } = askedIn(file, shop)
  const jobs = wantedAds(file, shop)
  const begun = openWizardOrder(file, shop)
  // The chosen idea belongs to one product, so the others get none.
  const ideaFor = (kind: Media, product: string | null) =>
    ideasIn(file, kind, shop, product).find(({ title }) => title === answers.idea)?.title ?? null
  const own = productUnnamed(file, shop)
  const ofOrder = jobs.filter(
    (job) => begun && keepsOrder(begun, { ...job, product: job.product ?? own }),
  )
  return jobs.map((job) => {
    const { media, count, each = [], ideas = [], repeats } = job
    const again = repeats && workOfResult(repeats.result)
    if (again) return again
    const product = job.product ?? own
    if (begun?.order && ofOrder.includes(job)) {
      // "One more, 10 seconds long" is a job of its own, and does not repeat the ordered videos.
      const taken = ofOrder.flatMap((other) => (other === job ? [] : (other.ideas ?? [])))
      const ordered = { ...begun, seconds: each[0]?.seconds ?? wishes.seconds ?? begun.seconds }
      const all = [...begun.order.takes, ...furtherTakes(ordered, file, shop)]
      const free = all.filter(({ name }) => !taken.includes(name))
      const takes = keepIdeas(free, count, { kept: ideas, seen: [] })
      return { ...ordered, count: takes.length, order: { ...begun.order, takes } }
    }
    return { media, count, product, seconds, idea: ideaFor(media, product) }
  })
}

/** New takes for an order that gets more ads than it has scripts or scenes. */
function furtherTakes(
  { media, product: slug, seconds, order }: Work,
  file: TicketFile,
  shop: Shop,
) {
  const product = shop.product(slug)
  if (!product) return []
  const { name, photo } = product
  // Pictures without a photo would get words of their own, but the order has its words already.
  const about = { ...product, name: nameInFilms(name), photo: photo ?? '' }
  const theme = themeOf(openRequests(file)[0]?.text ?? '')
  return ideasAbout(media, about, { seconds, theme, made: shop.made(slug) }).filter((idea) =>
    order?.takes.every((take) => take.name !== idea.name),
  )
}

/** "Redo the picture" and "I don't like the picture" leave the video as it is. */
function onlyMeant(asked: Work[], edited: EditedResult[]) {
  const meant = edited.map(workOfResult)
  const again = asked.flatMap((job) => {
    const { media, product } = job
    const alike = meant.filter((each) => each?.media === media && each.product === product)
    return alike.length > 0 ? { ...job, count: Math.min(job.count, alike.length) } : []
  })
  return again.length > 0 ? again : asked
}

function makingSteps(
  work: Work[],
  { isNew, isFree }: { isNew: boolean; isFree: boolean },
  shop: Shop,
): PlanStep[] {
  const free = (skill: string, label: string): PlanStep => ({
    skill,
    label,
    cost: 'free',
    args: {},
  })
  const hasVideos = work.some(({ media }) => media === 'video')
  const names = namesOf(work, shop)
  return [
    free('write_openings', hasVideos ? 'Write the opening lines' : 'Write the headlines'),
    ...(hasVideos ? [free('draw_key_frames', 'Draw the key frames')] : []),
    ...work.map((job, at): PlanStep => ({
      skill: 'run_ad_pipeline',
      label: `Make ${names[at]}`,
      cost: isFree ? 'free' : 'paid',
      // Without a mode, the pages would say that the run picks an ad to follow.
      args: { ...argsOf(job, shop), mode: isNew ? 'invent_new' : 'copy_winners' },
    })),
  ]
}

const FIGURES_WORDS = {
  title: 'Read the figures',
  brief: 'I look at what your ads spent and sold, and put the best ones first.',
  willDo: null,
}

const FIGURES_STEPS: PlanStep[] = [
  { skill: 'meta_insights', label: 'Read the results of your ads', cost: 'free', args: {} },
  { skill: 'write_answer', label: 'Put them in order', cost: 'free', args: {} },
]
