import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import { withoutSlugs, writtenWords } from '../../../work/start/request-lines.ts'
import { filesOf, type PromptFile } from './given-files.ts'

/** The request that led to a result. */
export interface VideoPrompt {
  /** The operator's first message. */
  words: string
  /** The change requested in a later round. */
  change: string | null
  files: readonly PromptFile[]
  plan: string | null
  script: string | null
  /** The person who speaks in the video. */
  person: string | null
}

type Made = Pick<LibraryItem, 'variantId' | 'createdAt' | 'script' | 'castName'>

/** `job` is the run that made the item, if its chat delegated the work to one. */
export function videoPromptOf(
  item: Made,
  snapshot: TicketSnapshot,
  job: TicketSnapshot | null = null,
): VideoPrompt {
  const round = promptRound(item, snapshot, job)
  const variant = variantOf(item, snapshot, job)
  const byRevision = snapshot.requests.toSorted((a, b) => a.revision - b.revision)
  const first = byRevision.find(({ kind }) => kind === 'initial') ?? byRevision[0]
  return {
    // Without the slug, the operator can request another product by changing the name in the text.
    words: first ? withoutSlugs(writtenWords(first.text)) : snapshot.ticket.title.trim(),
    change: changeOf(snapshot, round),
    files: filesOf(snapshot, round, first?.text ?? ''),
    plan: planOf(snapshot, round),
    script: item.script?.trim() || variant?.script?.trim() || null,
    person: item.castName?.trim() || variant?.cast?.name.trim() || null,
  }
}

const variantOf = (
  { variantId }: Made,
  snapshot: TicketSnapshot,
  job: TicketSnapshot | null,
): Variant | undefined =>
  [job, snapshot]
    .flatMap((held) =>
      held ? [...held.ticket.variants, ...earlierRounds(held).flatMap((old) => old.variants)] : [],
    )
    .find(({ id }) => id === variantId)

/** The round that made the item, counted from 0. */
function promptRound(item: Made, snapshot: TicketSnapshot, job: TicketSnapshot | null) {
  const earlier = earlierRounds(snapshot).find(({ variants }) =>
    variants.some(({ id }) => id === item.variantId),
  )
  if (earlier) return earlier.revision
  const madeAt = Date.parse(variantOf(item, snapshot, job)?.createdAt ?? item.createdAt)
  const begun = snapshot.messages
    .filter(({ revision, createdAt }) => revision > 0 && Date.parse(createdAt) <= madeAt)
    .map(({ revision }) => revision)
  return Math.max(0, ...begun)
}

const requestOf = ({ requests }: TicketSnapshot, round: number): TicketRequest | undefined =>
  requests.find(({ revision }) => revision === round + 1)

/**
 * The changes requested for the round, including earlier requests that were superseded before they
 * were carried out.
 */
function changeOf(snapshot: TicketSnapshot, round: number) {
  const texts: string[] = []
  for (let at = round; at > 0; at -= 1) {
    const request = requestOf(snapshot, at)
    if (request?.text.trim()) texts.unshift(request.text.trim())
    if (requestOf(snapshot, at - 1)?.analysisState !== 'superseded') break
  }
  return texts.join('\n\n') || null
}

/** The brief of the round's plan, or else of the latest plan that has one. */
function planOf(snapshot: TicketSnapshot, round: number) {
  const request = requestOf(snapshot, round)
  const own = snapshot.plans.find(({ requestId }) => requestId === request?.id)
  const brief = own?.brief || snapshot.plans.findLast((plan) => plan.brief)?.brief
  return brief?.trim() || null
}
