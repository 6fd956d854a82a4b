import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { OUT } from '../../../work/constants.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import {
  reviewStep,
  splitVariants,
  variantGroup,
  type VariantGroup,
} from '../../../work/results/review-step.ts'
import { type Render, variantRenders } from '../../model/results/variant-renders.ts'
import { isAtGate } from '../verdicts/verdict-rights.ts'
import type { ShownResult } from '../versions/version-messages.ts'
import { versionTicket } from '../versions/version-ticket.ts'
import { mediaOf } from './result-media.ts'

/** A ticket whose results a panel shows: the chat itself or one of its jobs. */
export interface ReviewSource {
  ticket: Ticket
  /** The name of the job, or null if none is to be shown. */
  label: string | null
  /** The results that one message of the chat shows. If undefined, all results are shown. */
  shows?: readonly ShownResult[]
}

/** One result in a panel. */
export interface PanelCard {
  /** The shown version of the result, which may be an earlier one. */
  variant: Variant
  ticket: Ticket
  label: string | null
  group: VariantGroup
  /** The version that replaced this one, or null. */
  replacedBy: number | null
  /** Whether the run waits for a verdict on this result. */
  waits: boolean
  /** The results of earlier steps from which this one was made. */
  related: Variant[]
}

export interface PanelModel {
  cards: PanelCard[]
  /** Renders of earlier steps that belong to none of the cards. */
  orphans: Render[]
}

export function panelModel(sources: readonly ReviewSource[]): PanelModel {
  const parts = sources.map(partOf)
  return {
    cards: parts.flatMap(({ cards }) => cards),
    orphans: parts.flatMap(({ orphans }) => orphans),
  }
}

/** Whether there are any results to show. */
export const hasResults = (sources: readonly ReviewSource[]) => {
  const { cards, orphans } = panelModel(sources)
  return cards.length + orphans.length > 0
}

/**
 * Whether a result that needs no more decisions was never made. Its status is still "rendering" if
 * the run ended too early.
 */
export const wasNotMade = ({ status }: Pick<Variant, 'status'>) =>
  status === 'rendering' || OUT.includes(status)

function partOf({ ticket, label, shows }: ReviewSource): PanelModel {
  const { ticket: shown, superseded } = shows
    ? versionTicket(ticket, shows)
    : { ticket, superseded: new Map<string, number>() }
  const step = reviewStep(ticket)
  const present = shown.variants.filter(({ id }) => !superseded.has(id))
  const { cards, earlier } = splitVariants(foldVariants(present), step)
  const before = splitVariants(foldVariants(ticket.variants), step).earlier
  const named = new Set(cards.map(({ name }) => name))
  const place = (id: string) => shown.variants.findIndex((variant) => variant.id === id)

  const current = cards.map((variant): PanelCard => ({
    variant,
    ticket,
    label,
    group: variantGroup(variant, ticket.execution),
    replacedBy: null,
    waits: isAtGate(ticket, variant),
    related: before.filter(({ name }) => name === variant.name),
  }))
  const frozen = shown.variants.flatMap((variant): PanelCard[] => {
    const replacedBy = superseded.get(variant.id)
    if (replacedBy === undefined) return []
    return [{ variant, ticket, label, group: 'done', replacedBy, waits: false, related: [] }]
  })
  return {
    cards: [...current, ...frozen]
      // A result that was not made and has no picture is left out: the chat says in words what is
      // missing, and why.
      .filter(
        ({ group, variant }) => group !== 'done' || !wasNotMade(variant) || hasPicture(variant),
      )
      .toSorted((a, b) => place(a.variant.id) - place(b.variant.id)),
    orphans: variantRenders(earlier.filter(({ name }) => !named.has(name))),
  }
}

const hasPicture = (variant: Variant) => mediaOf(variant).url !== ''
