import { z } from 'zod'
import { readable } from '../../lib/readable.ts'
import type { SuggestionView } from '../engine/suggestion.ts'

/** The most ads that a stored card lists. */
const STORED_ITEMS_MAX = 12

const text = z.string()
const filled = text.min(1).optional().catch(undefined)

const ViewSchema = z.object({
  title: text,
  why: text,
  num: text.catch(''),
  numSub: text.catch(''),
  stats: readable(z.tuple([text, text])),
  does: readable(text),
  verb: text,
  tone: z.enum(['red', 'green', 'amber', '']).catch(''),
  art: text.catch('plivan'),
  kind: text.catch(''),
  where: filled,
  whereLabel: filled,
  done: filled,
  toast: filled,
  how: filled,
  items: readable(z.object({ id: text, name: text, reason: text.catch(''), where: filled })),
  pics: readable(z.object({ cap: text, art: filled, ex: filled, url: filled })),
})

/** The card of a mark, so that it can be shown after its rule stops proposing it. */
export function parseStoredView(value: unknown, ruleId: string): SuggestionView | undefined {
  const { data } = ViewSchema.safeParse(value)
  return data && { ...data, id: ruleId, direct: true, dismissing: false }
}

/** The part of a card that is stored. The id is left out, because the mark has it. */
export function storedViewOf(view: SuggestionView) {
  const { items, pics, ...rest } = ViewSchema.parse(view)
  return {
    ...rest,
    items: items.length > 0 ? items.slice(0, STORED_ITEMS_MAX) : undefined,
    pics: pics.slice(0, STORED_ITEMS_MAX),
  }
}
