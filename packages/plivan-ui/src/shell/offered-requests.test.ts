import { ASSISTANT_REQUESTS, TEMPLATE_REQUESTS } from '@plivan/contract/questions.ts'
import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { expect, test } from 'vitest'
import { ASSISTANT_COPY } from '../assistant/assistant-copy.ts'
import { CALENDAR_COPY } from '../calendar/calendar-copy.ts'
import { api } from '../core/api/api.ts'
import { COMPANY_COPY } from '../home/company/company-copy.ts'
import { recreateOf, templateById } from '../home/entry/templates.ts'
import { saveSpendApproval } from '../settings/entry/spend-approval.ts'
import { COMPOSE_COPY } from '../tasks/compose/box/compose-copy.ts'
import {
  type ComposeProduct,
  composeTicketBody,
} from '../tasks/compose/start/compose-ticket-body.ts'
import { installDemoService } from '../testing/demo-service.ts'

const { make, videoFor } = ASSISTANT_COPY.ask
const { anyVideo, anyPictures, reel, video, pictures } = ASSISTANT_REQUESTS

/**
 * Returns every request that a click can put into the message box, with the ad on which it is
 * modelled.
 */
async function offered(products: readonly ComposeProduct[]) {
  const [{ trends }, { ads }] = await Promise.all([api.home.trends(), api.home.inspiration()])
  const words = [
    ...[...COMPOSE_COPY.ideas, ...COMPANY_COPY.create.ideas].map(({ text }) => text),
    ...trends.map(({ startText }) => startText),
    anyVideo,
    anyPictures,
    make.video,
    make.image,
    ...products.flatMap(({ name }) => [reel, video, pictures, videoFor].map((ask) => ask(name))),
    CALENDAR_COPY.planWords('Mother’s Day'),
  ]
  const templates = [
    ...Object.keys(TEMPLATE_REQUESTS)
      .flatMap((id) => templateById(id) ?? [])
      .map(recreateOf),
    ...ads.map(({ id, title, prompt }) => ({ id, name: title, prompt, example: true })),
  ]
  return [
    ...words.map((prompt) => ({ prompt, template: null })),
    ...templates.map((template) => ({ prompt: template.prompt, template })),
  ]
}

const EMPTY_BOX = {
  edit: null,
  projectId: null,
  products: [],
  attachmentIds: [],
  attachmentRoles: {},
  attachmentRoleTexts: {},
}

test.each([
  ['account-paying', 'paying@mail.example', [{ name: 'Hearth candle', slug: 'hearth-candle' }]],
  // This shop has no products.
  ['account-lena', 'lena@pineandsalt.example', []],
])(
  'the plan for a request that a page offers leaves nothing out: %s',
  async (account, email, products) => {
    const { control } = await installDemoService(account)
    // Work advances only when the test requests it.
    await control('tickets/pace', { times: 1e-6 })
    await control('billing/credits', { email, balance: 100_000 })
    // Only plans that leave nothing out start without an approval.
    await saveSpendApproval(false)

    /** Skips every question. Returns what is made, or the reason why nothing is. */
    async function madeOf(body: CreateTicket) {
      const { id } = await api.tickets.create(body, body.request)
      for (;;) {
        await control('tickets/hurry', { ticket: id })
        const { plans, messages } = await api.tickets.get(id)
        const [plan] = plans
        const last = messages.at(-1)
        if (plan?.status === 'approved') return plan.planSteps.at(-1)?.args.products
        if (plan || !last?.question) return plan?.brief ?? last?.text
        await api.tickets.answer(id, { messageId: last.id, skip: true })
      }
    }

    const about = [products[0]?.name ?? 'Pine & Salt']
    for (const { prompt: words, template } of await offered(products)) {
      const templateFiles = { clip: template?.example ? null : 'Example.mp4' }
      const body = composeTicketBody({ ...EMPTY_BOX, words, template, templateFiles, products })
      expect.soft(await madeOf(body), words).toEqual(about)
    }
  },
  120_000,
)
