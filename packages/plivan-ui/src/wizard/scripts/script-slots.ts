import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { industryAiRanking, whyType } from '../entry/industry-types.ts'
import { type VideoKind, videoKindById } from '../entry/video-kinds.ts'
import {
  AI_PICK_TYPE,
  type CreativeDraft,
  CUSTOM_TYPE,
  type DraftType,
  hasTheme,
} from '../plan/draft.ts'
import { lengthSeconds } from '../plan/options.ts'
import { typeLabelOf } from '../plan/product-types.ts'
import { orderByLabel } from '../plan/theme-days.ts'

/** The place of one video in the plan. */
export interface ScriptSlot {
  /** Counted from 1 over the whole plan. */
  videoIndex: number
  /** The id of its row. */
  type: string
  /** The video kind. It differs from `type` only where the service has picked it. */
  kind: string
  /** The kind as the service names it. */
  format: string
  label: string
  /** Its position within its row, from 0. */
  k: number
  /** The position of its row among the rows that have videos, from 0. */
  typeIndex: number
  /** Does not change when other parts of the plan change. */
  key: string
  ai: boolean
  /** Why the service picked the kind. */
  why: string
  lookSound: LookSound
}

type LookSound = Pick<VideoKind, 'look' | 'sound'>

export function slotsOf(draft: CreativeDraft): ScriptSlot[] {
  if (draft.kind === 'image') return []
  const { product } = draft
  const picks = aiPicksOf(draft)
  const rows = draft.types.filter(({ n }) => n > 0)
  const places = rows.flatMap((row, typeIndex) =>
    Array.from({ length: row.n }, (_, k) => ({ row, typeIndex, k })),
  )
  return places.map(({ row, typeIndex, k }, at) => {
    const ai = row.id === AI_PICK_TYPE
    const kind = ai ? (aiPickAt(picks, k) ?? row.id) : row.id
    return {
      videoIndex: at + 1,
      type: row.id,
      kind,
      format: formatOf(kind),
      label: ai ? typeLabelOf(product, kind) : row.label,
      k,
      typeIndex,
      key: videoKey(product, row, k),
      ai,
      why: ai ? whyType(product.industry, kind) : '',
      lookSound: lookSoundOf(kind),
    }
  })
}

/** What the service picks for a product without an industry. */
const USUAL_PICKS = ['making-of', 'first-look', 'day-life', 'comment-reply', 'founder']

/** The kinds that the service picks, best first. It prefers those that the page does not offer. */
export function aiPicksOf({ product, types }: Pick<CreativeDraft, 'product' | 'types'>) {
  const ranking = industryAiRanking(product.industry)
  const all = ranking.length > 0 ? ranking : USUAL_PICKS
  const fresh = all.filter((kind) => !types.some(({ id }) => id === kind))
  return fresh.length > 0 ? fresh : all
}

/** If there are more videos than picks, the picks repeat from the best one. */
export const aiPickAt = (picks: readonly string[], k: number) => picks[k % picks.length]

/** The service's ids contain no capitals or hyphens. */
export const formatOf = (kind: string) => kind.toLowerCase().replace(/[^a-z0-9]/g, '_')

/**
 * The key of a custom type includes its label, since a script for one custom type does not fit
 * another.
 */
const videoKey = ({ slug }: CreativeProduct, { id, label }: DraftType, k: number) =>
  `${slug}/${id === CUSTOM_TYPE ? `${id}:${label}` : id}/${k}`

const lookSoundOf = (kind: string): LookSound =>
  videoKindById(kind) ?? { look: kind === CUSTOM_TYPE ? 'As you describe it' : '', sound: 'talk' }

/** Identifies all that scripts depend on. Scripts with another key no longer fit the plan. */
export function scriptPlanKey(draft: CreativeDraft, now = new Date()) {
  const { product, types, theme, length } = draft
  const own = types.find(({ id, n }) => id === CUSTOM_TYPE && n > 0)
  const orderBy = orderByLabel(theme, now)
  const formats = slotsOf(draft).map(({ format }) => format)
  return [
    product.slug,
    product.industry && `industry:${product.industry}`,
    formats.join(','),
    own && `${own.id}:${own.label.trim()}`,
    hasTheme(draft) && `theme:${theme.label}${orderBy ? `:${orderBy}` : ''}`,
    length && `${lengthSeconds(length)}s`,
  ]
    .filter((part) => typeof part === 'string')
    .join('|')
}
