import type { MessageQuote } from '@plivan/contract/records/message.ts'
import {
  AnswerTicketSchema,
  ChoosePhotoProductSchema,
  ReadRoundSchema,
  StartRoundSchema,
  TicketMessageSchema,
} from '@plivan/contract/records/ticket-actions.ts'
import type { z } from 'zod'
import { refuse } from '../../http/refuse.ts'
import { itemsOf, nameOf, type StoredItem } from '../../library/stored-item.ts'
import type { Call, ServiceModule } from '../../module.ts'
import type { Change } from '../../store/store.ts'
import { UNREAD, uploadOf } from '../../uploads/stored-upload.ts'
import { withoutTakenBack } from '../../words/without-taken-back.ts'
import { expectTicket } from '../answers.ts'
import { attachmentsOf, handOver } from '../attachments.ts'
import type { Desk } from '../desk.ts'
import { answerFiguresQuestion } from '../life/figures.ts'
import { planWithChanges } from '../life/planning.ts'
import { nameAnsweredProduct, nameShownProduct } from '../name-first-product.ts'
import { explain, readChange, readRound } from '../read-round.ts'
import { changeOf, finishedBy } from '../starting-point.ts'
import { answerQuestion } from '../take-answer.ts'
import { freshPlan, openNotes, planBefore, type TicketFile, withMessage } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { workOfPlan } from '../work.ts'

const NEW_PHOTOS = 'I changed the photos in the plan. It cost nothing.'

/** The keys of a chat's photos, oldest first. */
const photosOf = ({ messages }: TicketFile) => [
  ...new Set(
    messages.flatMap(({ role, attachments }) =>
      attachments.flatMap(({ key, kind }) => (role === 'user' && kind === 'image' && key) || []),
    ),
  ),
]

/** Routes for the operator's messages, answers and questions. */
export function talkRoutes({ service, shopOf, work, act }: TicketOffice): ServiceModule['routes'] {
  const { store } = service

  function write(
    desk: Desk,
    change: Change,
    file: TicketFile,
    { text, attachmentIds, ...quoted }: z.output<typeof TicketMessageSchema>,
  ) {
    if (!text.trim() && attachmentIds.length === 0) {
      refuse('VALIDATION', 'Write something first.', { field: 'text' })
    }
    const attachments = attachmentsOf(service, file.organizationId, attachmentIds)
    const found = itemsOf(store, file.organizationId).find(
      ({ variantId }) => variantId === quoted.quote?.variantId,
    )
    const quote = quoted.quote && quoteOf(found, quoted.quote, quoted.referenceAssetId)
    // While a plan to change a video waits, "And slower" means the same video.
    const open = freshPlan(file) ? openNotes(file).map((request) => request.text) : []
    const wanted = withoutTakenBack(text)
    if (attachments.length === 0) {
      const made = file.plans.slice(-1).flatMap(workOfPlan)
      const shop = shopOf(file.organizationId)
      nameShownProduct(store, change, { file, text: wanted, made, shop })
    }
    const said = { text: text.trim(), attachments, attachmentIds, ...(quote && { quote }) }
    desk.happen(file.id, {
      do: 'write',
      said,
      told: found
        ? changeOf(store, found, quote?.version)
        : finishedBy(store, desk.get(file.id), desk.jobsOf(file), [...open, wanted]),
    })
    handOver(service, change, file, attachmentIds)
  }

  /** The finished result that a message changes. The thread shows it above the words. */
  function quoteOf(
    found: StoredItem | undefined,
    { variantId, version }: { variantId: string; version: number },
    assetId: string | undefined,
  ): MessageQuote {
    const pictureUrl = found?.posterUrl ?? found?.url
    return {
      variantId,
      version,
      ...(found && { name: nameOf(found) }),
      ...(pictureUrl && { pictureUrl }),
      ...(assetId && { assetId }),
      opensRound: true,
    }
  }

  /**
   * Records who wrote last. This member's settings decide whether to ask before credits are spent,
   * even in a colleague's chat.
   */
  const hear: typeof act = (call, task) =>
    act(call, (desk, file, change) => {
      desk.keep({ file: { ...desk.get(file.id), askedBy: call.account.id }, news: [] })
      task(desk, file, change)
    })

  return {
    'POST /api/tickets/:id/messages': (call) =>
      hear(call, (desk, file, change) => write(desk, change, file, call.body(TicketMessageSchema))),

    'POST /api/tickets/:id/answer': (call) =>
      hear(call, (desk, file, change) => {
        const body = call.body(AnswerTicketSchema)
        const fromParts = body.answers?.flatMap((given) => given.attachmentIds) ?? []
        const attachmentIds = [...new Set([...body.attachmentIds, ...fromParts])]
        const attachments = attachmentsOf(service, file.organizationId, attachmentIds)
        answerQuestion(desk, file.id, body, { attachments, attachmentIds })
        nameAnsweredProduct(store, change, desk.get(file.id), shopOf(file.organizationId))
        handOver(service, change, file, attachmentIds)
      }),

    'POST /api/tickets/:id/abort': (call) => act(call, (desk, { id }) => desk.stop(id)),
    'POST /api/tickets/:id/analysis/retry': (call) =>
      hear(call, (desk, { id }) => desk.happen(id, { do: 'plan again' })),

    'POST /api/tickets/:id/round/read'(call) {
      const file = expectTicket(store.get('tickets', call.param('id')), call)
      const { text: written, delivered } = call.body(ReadRoundSchema)
      const text = withoutTakenBack(written)
      // The pages send a question about a finished video again as a message, which is then
      // answered.
      if (delivered) return readChange(store, file, text)
      const reading = readRound(store, file, text)
      if (reading.kind === 'explain') answerInThread(file, written, text)
      return reading
    },
    'POST /api/tickets/:id/round': (call) =>
      hear(call, (desk, file, change) => {
        desk.closeRound(file.id)
        write(desk, change, file, call.body(StartRoundSchema))
      }),

    'POST /api/tickets/:id/photo-product': (call) =>
      hear(call, (desk, { id }) => {
        const chosen = call.body(ChoosePhotoProductSchema)
        const file = desk.get(id)
        const before = file.photoProducts ?? []
        const number = photosOf(file).indexOf(chosen.key ?? '') + 1 || null
        const entry = { ...chosen, number, at: desk.at() }
        const photoProducts = [...before.filter(({ key }) => key !== chosen.key), entry]
        const productChange = { ...chosen, number, setBy: 'operator' }
        const old = before.find(({ key }) => key === chosen.key)
        const plan = freshPlan(file)
        const planned = plan?.status === 'proposed' && !plan.change ? workOfPlan(plan) : []
        const isPlanned = planned.some(({ product }) => product === old?.product)
        // The old product may have been chosen while a new plan is being made, so the previous plan
        // does not have it.
        const isReplanned = planBefore(file)?.change === null
        // With several products in the plan, only the photo changes its product.
        const isOfPhoto =
          chosen.key !== null && new Set(planned.map(({ product }) => product)).size > 1
        const isInPlan = (isPlanned || isReplanned) && !isOfPhoto
        if (old && isInPlan && old.product !== chosen.product) {
          // The plan would still show the old product.
          const text = `The ${chosen.productName} instead of the ${old.productName}`
          desk.keep({ file: { ...file, photoProducts }, news: [] })
          return desk.happen(id, { do: 'write', said: { text, productChange } })
        }
        const text = `This is the ${chosen.productName}`
        const told = withMessage(file, desk.at(), { role: 'user', text, productChange })
        const heard = { ...told, photoProducts }
        const shop = shopOf(file.organizationId)
        const next = plan && isOfPhoto && planWithChanges(heard, plan, desk.at(), shop, NEW_PHOTOS)
        const news = [{ type: 'ticket.reordered' as const, message: text }]
        desk.keep(next || { file: heard, news })
      }),

    /** Copies an attachment into a new upload, which can be attached to another chat. */
    'POST /api/tickets/:id/attachments/:key/upload'(
      call: Call & { param: (name: 'id' | 'key') => string },
    ) {
      const file = expectTicket(store.get('tickets', call.param('id')), call)
      const isKept = file.messages.some(({ attachmentIds }) =>
        attachmentIds.includes(call.param('key')),
      )
      const upload = store.get('uploads', call.param('key'))
      if (!upload || !isKept) return refuse('NOT_FOUND', 'This file is not there any more.')
      return uploadOf(
        store.commit((change) => {
          const id = change.newId('upload')
          return change.put('uploads', { ...upload, id, ticketId: null, ...UNREAD })
        }),
      )
    },
  }

  function answerInThread({ id }: TicketFile, written: string, text: string) {
    store.commit((change) =>
      work(change, (desk) => {
        const asked = withMessage(desk.get(id), desk.at(), { role: 'user', text: written })
        const shop = shopOf(asked.organizationId)
        const answer =
          answerFiguresQuestion(text, shop, desk.at()) ??
          explain([asked, ...desk.jobsOf(asked)], text, shop)
        desk.keep({
          file: withMessage(asked, desk.at(), { role: 'agent', text: answer }),
          news: [{ type: 'agent.replied', message: answer }],
        })
      }),
    )
  }
}
