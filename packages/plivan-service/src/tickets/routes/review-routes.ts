import {
  ChangeDeliveredSchema,
  ReviewVariantsSchema,
} from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { expectLivePlan } from '../../billing/live-plan.ts'
import { refuse } from '../../http/refuse.ts'
import { nameInAddress } from '../../media/public-files.ts'
import type { Call, ServiceModule } from '../../module.ts'
import type { Change } from '../../store/store.ts'
import { expectUpload } from '../../uploads/stored-upload.ts'
import { nameApart } from '../../words/naming/name-apart.ts'
import { attachmentsOf, handOver } from '../attachments.ts'
import type { Desk } from '../desk.ts'
import { afterSample, asUsed, presentResult, withSent } from '../life/changing.ts'
import { broughtWith } from '../life/photo-roles.ts'
import type { Review } from '../life/reviewing.ts'
import { notNow } from '../life/turn.ts'
import { meantAtReview } from '../meant-at-review.ts'
import { spokenOf } from '../meant/spoken-of.ts'
import { nameShownProduct } from '../name-first-product.ts'
import { changeOffer, expectDoable, expectPaid, leftOutOf, whyRefused } from '../read-round.ts'
import { type TicketFile, withMessage } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { type Sent, workOfRun } from '../work.ts'

const VariantsSchema = z.object({ variantIds: z.array(z.string()).min(1) })
const SwitchSchema = z.object({ on: z.boolean() })

type Said = z.output<typeof ReviewVariantsSchema> & { message: string }

const FIRST_DECIDE = 'Approve it or leave it out first, then ask for a new one.'
const FIRST_APPROVE = 'Approve it first, then say that of what comes next. It cost nothing.'
const OTHER_PHOTO =
  'Attach another photo, or approve this one first, then say that of what comes next. It cost nothing.'
const LEAVES_OUT =
  /^\W*(?:please )?(?:leave(?: out)?|skip|remove|drop|reject|delete) (?:it|(?:this|that)(?: one)?)(?: out)?\W*$/i
const HOW_TO_LEAVE_OUT =
  'Open it in full, and press “Leave it out”. Nothing changes yet, and it cost nothing.'
const WHOSE_PHOTO =
  'Several products wait here. Write “Use this photo for” and the name of one. Nothing changes yet, and it cost nothing.'
const OF_WHOLE_SHOP =
  'This shows your whole shop. Leave it out, and ask for an ad of what your photo shows. It cost nothing.'

const chatOf = (desk: Desk, id: string) => desk.parentOf(desk.get(id)) ?? desk.get(id)

/** Calls that judge results and change finished videos. */
export function reviewRoutes({ service, shopOf, act }: TicketOffice): ServiceModule['routes'] {
  const { store, now } = service

  const judge = (verdict: Review['verdict']) => (call: Call & { param: (name: 'id') => string }) =>
    act(call, (desk, { id }, change) => {
      const { message = '', ...body } = call.body(ReviewVariantsSchema)
      const said = { ...body, message: message.trim() }
      const variantIds = verdict === 'decline' ? toMakeAgain(desk, id, said) : body.variantIds
      // The words mean results of another job.
      if (variantIds.length === 0) return
      if (verdict === 'decline') {
        const before = desk.get(id)
        const variants = before.variants.map((each) =>
          variantIds.includes(each.id) ? asChosen(before, each) : each,
        )
        const file = { ...before, variants }
        const noted = variants.filter((each) => variantIds.includes(each.id))
        const sent = sentWith(file, said)
        const shop = shopOf(file.organizationId)
        desk.keep({ file: sent ? withSent(file, noted, sent, shop) : file, news: [] })
      }
      const { pins, category, version } = body
      const userId = call.account.id
      const given = { message: said.message, pins, category, version, userId }
      desk.happen(id, { do: 'review', review: { verdict, variantIds, ...given } })
      if (verdict === 'decline') keepName(change, desk, id, said.message)
      keepInChat(desk, change, id, said)
    })

  /** What is made later has the new name of a thing as well. */
  function keepName(change: Change, desk: Desk, id: string, text: string) {
    const file = chatOf(desk, id)
    const work = workOfRun(desk.get(id))
    const shop = shopOf(file.organizationId)
    nameShownProduct(store, change, { file, text, made: work ? [work] : [], shop })
  }

  /** A result that waits, in the version that somebody has put in use in place of the newest. */
  function asChosen(file: TicketFile, result: Variant) {
    const work = workOfRun(file)
    if (!work || !result.inUse || result.status !== 'pending') return result
    return asUsed(result, work, shopOf(file.organizationId), result.inUse)
  }

  /**
   * The results that a note means. The chat tells what their next versions leave out of it. Notes that nobody
   * here can follow, or that cost more, are refused.
   */
  function toMakeAgain(desk: Desk, id: string, said: Said) {
    const { message, variantIds, quote, pins, chosen } = said
    const file = desk.get(id)
    const shop = shopOf(file.organizationId)
    const sent = sentWith(file, said)
    const hasPhoto = sent?.photo !== undefined
    const meant =
      quote || pins || chosen
        ? { variantIds, note: spokenOf(message).note, beside: [] }
        : meantAtReview(message, {
            at: desk.at(),
            variantIds,
            runs: desk.runsBeside(id),
            shop,
            hasPhoto,
          })
    if (meant.variantIds.length === 0) return []
    if (LEAVES_OUT.test(meant.note)) {
      refuse('CONFLICT', HOW_TO_LEAVE_OUT, { cause: 'not_available' })
    }
    const work = workOfRun(file)
    if (hasPhoto) {
      const isOfOther = meant.beside.some(({ run }) => workOfRun(run)?.product !== work?.product)
      const isOfShop = file.execution.gate === 'product_samples' && !work?.shown
      const why = isOfOther ? WHOSE_PHOTO : isOfShop && OF_WHOLE_SHOP
      if (why) refuse('CONFLICT', why, { cause: 'not_available' })
    }

    function noteFor(run: TicketFile) {
      const { media } = workOfRun(run) ?? {}
      const isAtSample = run.execution.gate === 'product_samples'
      const note = isAtSample ? nameApart(meant.note).note : meant.note
      // Only films end with a logo.
      const isTaken = hasPhoto || (sent && media === 'video') || note !== meant.note
      // A new photo or name alone makes another one too.
      return isTaken ? `${note.replace(/\blogo\b/i, 'one')} again` : note
    }
    function presentOf(run: TicketFile, result: Variant) {
      const made = workOfRun(run)
      return made && result.url ? presentResult(asChosen(run, result), made, shop) : undefined
    }
    /** What a result has already would only make the same one again, unless it could not be made. */
    const whyKept = (run: TicketFile, result: Variant) =>
      whyRefused(store, run, noteFor(run), presentOf(run, result)) ?? whySampleStays(run)
    /** A sample only shows what all is about. "Another background" is for what comes next. */
    function whySampleStays(run: TicketFile) {
      const made = workOfRun(run)
      if (!made || run.execution.gate !== 'product_samples') return undefined
      if ((sent && made.shown) || afterSample(made, meant.note, shop)) return undefined
      return made.shown ? OTHER_PHOTO : FIRST_APPROVE
    }
    const kept = new Map(
      file.variants
        .filter((each) => meant.variantIds.includes(each.id))
        .map((each) => [each.id, whyKept(file, each)]),
    )
    const whys = [...kept.values()]
    const why = whys.every(Boolean) ? whys[0] : undefined
    // "Slower" means the video beside a picture.
    const isForOthers = meant.beside.some(
      (result) => result.isHeard || !whyKept(result.run, result),
    )
    if (why) return isForOthers ? [] : refuse('CONFLICT', why, { cause: 'not_available' })
    expectPaid(work?.seconds ?? 0, meant.note, shop.products, FIRST_DECIDE)
    const changed = file.variants.find(({ id: each }) => kept.has(each) && !kept.get(each))
    const present = changed && presentOf(file, changed)
    tellInChat(desk, file, leftOutOf(store, file, noteFor(file), present))
    return meant.variantIds.filter((each) => !kept.get(each))
  }

  /** Another photo of the product, and the logo, that come with a note. */
  function sentWith(
    { organizationId }: TicketFile,
    { message, attachmentIds = [] }: Said,
  ): (Sent & { url: string }) | undefined {
    const pictures = attachmentIds
      .map((id) => expectUpload(store, organizationId, id, 'attachmentIds'))
      .filter(({ file }) => file?.mime.startsWith('image/'))
    const { photo, logo } = broughtWith(message, pictures)
    const url = (photo ?? logo)?.url
    if (!url) return undefined
    return {
      url,
      ...(photo && { photo: nameInAddress(photo.url) }),
      ...(logo && { logo: new URL(logo.url).pathname }),
    }
  }

  /**
   * The operator wrote these words in the chat, so the chat keeps them and not the job. Words on all
   * that waits stand with the results, and come once for each job with the same files.
   */
  function keepInChat(
    desk: Desk,
    change: Change,
    id: string,
    { message, quote, attachmentIds: given = [] }: Said,
  ) {
    const isNew = (upload: string) => store.get('uploads', upload)?.ticketId === null
    const attachmentIds = quote ? given : given.filter(isNew)
    if (!quote && attachmentIds.length === 0) return
    const chat = chatOf(desk, id)
    const result = desk.get(id).variants.find((variant) => variant.id === quote?.variantId)
    const shown = result && { name: result.name, pictureUrl: result.keyframeUrl ?? undefined }
    const said = {
      text: quote ? message : '',
      attachments: attachmentsOf(service, chat.organizationId, attachmentIds),
      attachmentIds,
      ...(quote && { quote: { ...quote, ...shown } }),
    }
    desk.keep({
      file: withMessage(chat, desk.at(), { role: 'user', ...said }),
      news: [{ type: 'message.sent', message: 'You wrote' }],
    })
    handOver(service, change, chat, attachmentIds)
  }

  /**
   * Words on all that waits come once for each job, and are answered once. The page shows them at the time of
   * the verdict, and this has to stand below.
   */
  function tellInChat(desk: Desk, judged: TicketFile, text: string | undefined) {
    const chat = desk.parentOf(judged) ?? judged
    if (!text || chat.messages.at(-1)?.text === text) return
    const at = new Date(Date.parse(desk.at()) + 1).toISOString()
    desk.keep({
      file: withMessage(chat, at, { role: 'agent', text }),
      news: [{ type: 'agent.replied', message: text }],
    })
  }

  return {
    'POST /api/tickets/:id/variants/approve': judge('approve'),
    'POST /api/tickets/:id/variants/decline': judge('decline'),
    'POST /api/tickets/:id/variants/skip': judge('skip'),
    'POST /api/tickets/:id/variants/retry': (call) =>
      act(call, (desk, { id, variants }) => {
        expectLivePlan(call.organization, now())
        const { variantIds } = call.body(VariantsSchema)
        const isOut = variants.some(
          (each) => variantIds.includes(each.id) && each.status === 'skipped',
        )
        // That has a price, which "make-again" takes.
        if (isOut) return notNow('This was left out. Ask for it again.')
        return desk.happen(id, { do: 'retry', variantIds })
      }),

    'POST /api/tickets/:id/variants/:variantId/music': (
      call: Call & { param: (name: 'id' | 'variantId') => string },
    ) =>
      act(call, (desk, file) => {
        const { on } = call.body(SwitchSchema)
        desk.switchMusic(file.id, call.param('variantId'), on)
      }),

    'POST /api/tickets/:id/delivered/change': (call) =>
      act(call, (desk, file, change) => {
        expectLivePlan(call.organization, now())
        const { variantId, message, credits } = call.body(ChangeDeliveredSchema)
        const offer = changeOffer(store, file, message)
        expectDoable(store, file, message, offer?.present)
        if (offer?.video.id !== variantId) {
          const details = { cause: 'not_available' }
          return refuse('CONFLICT', 'This video cannot be changed any more.', details)
        }
        const { credits: price, length: seconds } = offer
        if (price !== credits) {
          const details = { cause: 'price_moved', credits: price, needed: price }
          refuse('CONFLICT', `This costs ${price} credits now.`, details)
        }
        keepName(change, desk, file.id, message)
        desk.changeDelivered(file.id, price, { variantId, message: message.trim(), seconds })
      }),
  }
}
