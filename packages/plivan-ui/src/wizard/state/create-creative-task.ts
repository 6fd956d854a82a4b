import { PRODUCT_NAME_MAX } from '@plivan/contract/records/product.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { slugNow } from '../../brands/entry/products-store.ts'
import { PLIVAN_LABEL } from '../../work/reading/job-source.ts'
import { startTicket, ticketSubmission } from '../../work/start/start-ticket.ts'
import { compileBrief } from '../brief/brief.ts'
import { draftCost } from '../brief/draft-cost.ts'
import { blockingIssues, CreativeDraftError } from '../brief/draft-issues.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import type { ProductPhoto } from './wizard-state.ts'

/** Sends the plan as one chat that starts automatically. The server charges the credits. */
export async function createCreativeTask(
  draft: CreativeDraft,
  photo: ProductPhoto | undefined,
): Promise<TicketSummary | null> {
  const { kind, count, length, layout } = draft
  const facts = {
    origin: 'plivan',
    kind,
    auto_execute: true,
    has_project: false,
    attachment_count: photo ? 1 : 0,
    count,
    length: kind === 'video' ? length : undefined,
    layout,
    cost_credits: draftCost(draft, creditsAdapter.get().getSnapshot().priceList),
  }
  const issues = blockingIssues(draft)
  const [first] = issues
  if (first) {
    ticketSubmission(facts).invalid(first.code)
    throw new CreativeDraftError(issues)
  }
  const product = { ...draft.product, slug: slugNow(draft.product.slug) }
  const body = ticketBody({ ...draft, product }, photo)
  // Names the order the same way after a reload, which loses the photo and `isNew`.
  const named = compileBrief({ ...draft, product: { ...draft.product, isNew: false } })
  const ticket = await startTicket(body, facts, { order: named.request })
  if (ticket) void creditsAdapter.get().spend(facts.cost_credits, body.title)
  return ticket
}

const ticketBody = (draft: CreativeDraft, photo: ProductPhoto | undefined) => ({
  ...compileBrief(photo ? draft : withKeptPicture(draft)),
  priority: 'medium' as const,
  labels: [PLIVAN_LABEL],
  attachmentIds: photo ? [photo.uploadId] : [],
  ...(photo?.role && { attachmentRoles: { [photo.uploadId]: photo.role } }),
  // Without a photo, the server uses the picture that it has of the product.
  ...(!photo && { chatProduct: chatProductOf(draft) }),
  autoExecute: true,
})

const chatProductOf = ({ product: { slug, name } }: CreativeDraft) => ({
  product: slug,
  productName: name.slice(0, PRODUCT_NAME_MAX),
})

/** The server finds its picture of a product by the slug, which is left out for a new product. */
const withKeptPicture = (draft: CreativeDraft): CreativeDraft =>
  draft.product.imageUrl ? { ...draft, product: { ...draft.product, isNew: false } } : draft
