import {
  ChangeDeliveredSchema,
  ReviewVariantsSchema,
} from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { expectLivePlan } from '../../billing/live-plan.ts'
import { refuse } from '../../http/refuse.ts'
import { itemIdOf } from '../../library/stored-item.ts'
import { nameInAddress } from '../../media/public-files.ts'
import type { Call, ServiceModule } from '../../module.ts'
import { leftOutOfNote, whyNoPaidChange, whyImpossible } from '../../orders/why-impossible.ts'
import type { Change } from '../../store/store.ts'
import { expectUpload } from '../../uploads/stored-upload.ts'
import { withoutTakenBack } from '../../words/without-taken-back.ts'
import { attachmentsOf, handOver } from '../attachments.ts'
import type { Desk } from '../desk.ts'
import {
  applySampleNote,
  withVersionInUse,
  currentResultOfVariant,
  withSent,
} from '../life/changing.ts'
import { rejectsResult } from '../life/message-intent.ts'
import { photoAndLogoIn } from '../life/photo-roles.ts'
import type { Review } from '../life/reviewing.ts'
import { notNow } from '../life/turn.ts'
import { meantAtReview } from '../meant-at-review.ts'
import { readResultNote } from '../meant/read-result-note.ts'
import { nameShownProduct } from '../name-first-product.ts'
import { answerQuestionInNote, changeOffer, expectPaid, productsIn } from '../read-round.ts'
import { type TicketFile, withMessage } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { type Sent, type Work, workOfRun } from '../work.ts'

const VariantsSchema = z.object({ variantIds: z.array(z.string()).min(1) })
const SwitchSchema = z.object({ on: z.boolean() })

type Said = z.output<typeof ReviewVariantsSchema> & { message: string }
type MeantAtReview = ReturnType<typeof meantAtReview>[number]

const FIRST_DECIDE = 'Approve it or leave it out first, then ask for a new one.'
const FIRST_APPROVE = 'Approve it first, then ask for that at the next step. It cost nothing.'
const OTHER_PHOTO =
  'Attach another photo, or approve this one first, then ask for that at the next step. It cost nothing.'
const HOW_TO_LEAVE_OUT =
  'Open it in full, and press “Leave it out”. Nothing changes yet, and it cost nothing.'
const WHOSE_PHOTO =
  'Several products wait here. Write “Use this photo for” and the name of one. Nothing changes yet, and it cost nothing.'
const chatOf = (desk: Desk, id: string) => desk.parentOf(desk.get(id)) ?? desk.get(id)

/** Routes that judge results and change finished videos. */
export function reviewRoutes({ service, shopOf, act }: TicketOffice): ServiceModule['routes'] {
  const { store, now } = service

  const judge = (verdict: Review['verdict']) => (call: Call & { param: (name: 'id') => string }) =>
    act(call, (desk, { id, organizationId }, change) => {
      const { message = '', ...body } = call.body(ReviewVariantsSchema)
      const text = message.trim()
      const { pins, category, version, variantIds: judged } = body
      const isOfAll = verdict === 'decline' && !body.quote && !pins && !body.chosen
      const notes = isOfAll
        ? meantAtReview(text, {
            at: desk.at(),
            variantIds: judged,
            runs: desk.runsBeside(id),
            shop: shopOf(organizationId),
          })
        : [{ text, note: readResultNote(text).note, variantIds: judged, beside: [] }]
      for (const meant of notes) {
        const said = { ...body, message: meant.text }
        const variantIds = verdict === 'decline' ? toMakeAgain(desk, id, said, meant) : judged
        // The note is about results of another job.
        if (variantIds.length === 0) continue
        const given = {
          message: meant.text,
          pins,
          category,
          version,
          nameOf: (result: Variant) => store.get('libraryItems', itemIdOf(result))?.givenName,
          userId: call.account.id,
        }
        desk.happen(id, { do: 'review', review: { verdict, variantIds, ...given } })
        if (verdict === 'decline') keepName(change, desk, id, meant.text)
        keepInChat(desk, change, id, said)
      }
    })

  /** Renames the product in the shop too, so that later results have the new name. */
  function keepName(change: Change, desk: Desk, id: string, text: string) {
    const file = chatOf(desk, id)
    const work = workOfRun(desk.get(id))
    const shop = shopOf(file.organizationId)
    nameShownProduct(store, change, { file, text, made: work ? [work] : [], shop })
  }

  /**
   * A waiting result in the version that the operator has selected, which may not be the newest.
   */
  function asChosen(file: TicketFile, result: Variant) {
    const work = workOfRun(file)
    if (!work || !result.inUse || result.status !== 'pending') return result
    return withVersionInUse(result, work, shopOf(file.organizationId), result.inUse)
  }

  /**
   * Finds the results that a note changes. Refuses notes that cannot be followed or that cost more,
   * and tells the chat what is left out.
   */
  function toMakeAgain(desk: Desk, id: string, said: Said, meant: MeantAtReview) {
    const file = desk.get(id)
    const shop = shopOf(file.organizationId)
    const sent = sentWith(file, said)
    const hasPhoto = sent?.photo !== undefined
    if (meant.variantIds.length === 0) return []
    if (rejectsResult(meant.note, shop.products)) {
      refuse('CONFLICT', HOW_TO_LEAVE_OUT, { cause: 'not_available' })
    }
    const work = workOfRun(file)
    if (hasPhoto && meant.beside.some(({ run }) => workOfRun(run)?.product !== work?.product)) {
      refuse('CONFLICT', WHOSE_PHOTO, { cause: 'not_available' })
    }

    const presentOf = (run: TicketFile, made: Work, result: Variant) =>
      result.url ? currentResultOfVariant(asChosen(run, result), made, shop) : undefined
    /**
     * Why a note would not change a result, for example because the result already is as asked.
     * Undefined if the note changes it.
     */
    function whyKept(run: TicketFile, result: Variant) {
      const made = workOfRun(run)
      if (!made) return undefined
      const isAtSample = run.execution.gate === 'product_samples'
      // A new photo or logo changes the result even without a wish. Only films end with a logo.
      const isTaken = isAtSample
        ? (sent && made.shown) || applySampleNote(made, meant.note, shop)
        : hasPhoto || (sent && made.media === 'video')
      if (isTaken) return undefined
      const why = whyImpossible(meant.note, productsIn(store, run), presentOf(run, made, result))
      // A sample only shows what the ads are about. "Another background" is a note for the next
      // step.
      return why ?? (isAtSample ? (made.shown ? OTHER_PHOTO : FIRST_APPROVE) : undefined)
    }
    const judged = file.variants
      .filter((each) => meant.variantIds.includes(each.id))
      .map((result) => ({ result, why: whyKept(file, result) }))
    const changed = judged.filter(({ why }) => !why).map(({ result }) => result)
    const [first] = changed
    if (!first || !work) {
      // "Slower" does not change a picture, but may be meant for a video of the same round.
      const isForOthers = meant.beside.some(
        (result) => result.isHeard || !whyKept(result.run, result),
      )
      const [{ why = '' } = {}] = judged
      return isForOthers ? [] : refuse('CONFLICT', why, { cause: 'not_available' })
    }
    expectPaid(work.seconds, meant.note, shop.products, FIRST_DECIDE)
    const told = sent ? meant.note.replace(/\blogo\b/i, 'one') : meant.note
    const present = presentOf(file, work, first)
    const variants = file.variants.map((each) =>
      changed.includes(each) ? asChosen(file, each) : each,
    )
    const next = { ...file, variants }
    desk.keep({ file: sent ? withSent(next, changed, sent, shop) : next, news: [] })
    const leftOut = leftOutOfNote(told, productsIn(store, file), present)
    tellInChat(
      desk,
      id,
      [answerQuestionInNote(said.message, shop), leftOut].filter(Boolean).join(' '),
    )
    return changed.map((each) => each.id)
  }

  /** The new photo of the product and the logo that were sent with a note. */
  function sentWith(
    { organizationId }: TicketFile,
    { message, attachmentIds = [] }: Said,
  ): (Sent & { url: string }) | undefined {
    const pictures = attachmentIds
      .map((id) => expectUpload(store, organizationId, id, 'attachmentIds'))
      .filter(({ file }) => file?.mime.startsWith('image/'))
    const { photo, logo } = photoAndLogoIn(message, pictures)
    const url = (photo ?? logo)?.url
    if (!url) return undefined
    return {
      url,
      ...(photo && { photo: nameInAddress(photo.url) }),
      ...(logo && { logo: new URL(logo.url).pathname }),
    }
  }

  /**
   * Adds a note on a quoted result to the chat instead of the job, because the operator wrote it
   * there. Other notes are shown with the results. They are sent once for each job, so only their
   * new files are added to the chat.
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
   * Answers a note in the chat, only once even if the note is sent for several jobs. The answer is
   * dated a millisecond after the verdict, so that the page shows it below the note.
   */
  function tellInChat(desk: Desk, id: string, text: string | undefined) {
    const chat = chatOf(desk, id)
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
        // Making it costs credits, which "make-again" charges.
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
        const wanted = withoutTakenBack(message)
        const offer = changeOffer(store, file, wanted)
        const why = whyNoPaidChange(wanted, productsIn(store, file), offer?.present)
        if (why) refuse('CONFLICT', why, { cause: 'not_available' })
        if (offer?.video.id !== variantId) {
          const details = { cause: 'not_available' }
          return refuse('CONFLICT', 'This video cannot be changed any more.', details)
        }
        const { credits: price, length: seconds } = offer
        if (price !== credits) {
          const details = { cause: 'price_moved', credits: price, needed: price }
          refuse('CONFLICT', `This costs ${price} credits now.`, details)
        }
        keepName(change, desk, file.id, wanted)
        desk.changeDelivered(file.id, price, { variantId, message: message.trim(), seconds })
      }),
  }
}
