import { type IndustryId, industryName } from '../../brands/entry/industries.ts'
import { creativeCopy } from '../creative-copy.ts'
import { videoKindById } from './video-kinds.ts'

interface IndustryTypes {
  /** Types with winning ads in this industry: how many won, and the orders that they brought. */
  worked: readonly (readonly [type: string, winners: number, orders: number])[]
  /** The types that most ads of the industry use. */
  primary: readonly string[]
  also: readonly string[]
  /** The types that are never offered for this industry. */
  avoid: readonly string[]
}

/** A type with at least this many winners is offered before the industry's usual ones. */
const WORKED_LEADS_FROM = 5
const INDUSTRY_TYPES_SHOWN = 4

const OTHER_INDUSTRY_TYPES = ['gift-reaction', 'macro', 'in-use', 'hold-talk']

const INDUSTRY_TYPES = {
  fragrance: {
    worked: [
      ['gift-reaction', 9, 412],
      ['macro', 7, 388],
      ['making-of', 4, 176],
      ['hold-talk', 4, 131],
    ],
    primary: ['in-use', 'hold-talk'],
    also: ['day-life', 'founder', 'before-after'],
    avoid: ['screen-demo', 'flip', 'live-demo'],
  },
  home: {
    worked: [
      ['before-after', 8, 365],
      ['in-use', 6, 240],
      ['gift-reaction', 3, 92],
    ],
    primary: ['macro', 'scale'],
    also: ['making-of', 'first-look', 'tilt'],
    avoid: ['screen-demo', 'testimonial'],
  },
  kitchen: {
    worked: [
      ['live-demo', 7, 402],
      ['in-use', 6, 318],
      ['mini-lesson', 3, 88],
    ],
    primary: ['macro', 'gift-reaction'],
    also: ['touch', 'making-of', 'day-life', 'comment-reply'],
    avoid: ['screen-demo', 'likeness'],
  },
  beauty: {
    worked: [
      ['comment-reply', 9, 510],
      ['hold-talk', 8, 455],
      ['macro', 5, 214],
      ['testimonial', 4, 190],
    ],
    primary: ['in-use', 'mini-lesson'],
    also: ['making-of', 'gift-reaction', 'day-life'],
    avoid: ['scale', 'flip', 'photo-product'],
  },
  jewelry: {
    worked: [
      ['gift-reaction', 11, 640],
      ['tilt', 6, 233],
      ['scale', 4, 120],
    ],
    primary: ['macro', 'in-use'],
    also: ['making-of', 'first-look', 'founder'],
    avoid: ['screen-demo', 'mini-lesson'],
  },
  fashion: {
    worked: [
      ['in-use', 8, 371],
      ['first-look', 5, 187],
      ['day-life', 4, 142],
    ],
    primary: ['hold-talk', 'touch'],
    also: ['comment-reply', 'before-after', 'macro'],
    avoid: ['screen-demo', 'flip'],
  },
  food: {
    worked: [
      ['live-demo', 8, 520],
      ['macro', 7, 466],
      ['comment-reply', 3, 101],
    ],
    primary: ['in-use', 'hold-talk'],
    also: ['making-of', 'mini-lesson', 'gift-reaction'],
    avoid: ['scale', 'before-after'],
  },
  gifts: {
    worked: [
      ['gift-reaction', 14, 905],
      ['first-look', 6, 260],
    ],
    primary: ['hold-talk', 'making-of'],
    also: ['macro', 'pov', 'likeness', 'comment-reply'],
    avoid: ['screen-demo'],
  },
  'wall-art': {
    worked: [
      ['photo-product', 10, 580],
      ['scale', 6, 301],
      ['gift-reaction', 5, 244],
    ],
    primary: ['before-after', 'likeness'],
    also: ['making-of', 'first-look', 'tilt'],
    avoid: ['live-demo', 'testimonial'],
  },
  books: {
    worked: [
      ['flip', 9, 433],
      ['gift-reaction', 5, 219],
    ],
    primary: ['hold-talk', 'comment-reply'],
    also: ['photo-product', 'first-look', 'founder'],
    avoid: ['before-after', 'live-demo'],
  },
  kids: {
    worked: [
      ['gift-reaction', 8, 402],
      ['in-use', 7, 350],
    ],
    primary: ['first-look', 'hold-talk'],
    also: ['scale', 'pov', 'comment-reply', 'making-of'],
    avoid: ['screen-demo', 'macro'],
  },
  pets: {
    worked: [
      ['in-use', 9, 488],
      ['likeness', 5, 260],
    ],
    primary: ['pov', 'first-look'],
    also: ['comment-reply', 'live-demo', 'day-life'],
    avoid: ['screen-demo', 'tilt'],
  },
  fitness: {
    worked: [
      ['live-demo', 6, 287],
      ['day-life', 5, 198],
    ],
    primary: ['mini-lesson', 'testimonial'],
    also: ['comment-reply', 'in-use', 'pov'],
    avoid: ['gift-reaction', 'flip'],
  },
  supplements: {
    worked: [
      ['comment-reply', 7, 344],
      ['day-life', 5, 205],
    ],
    primary: ['hold-talk', 'founder'],
    also: ['mini-lesson', 'macro', 'testimonial'],
    // Ads that promise physical changes are rejected.
    avoid: ['before-after', 'gift-reaction'],
  },
  places: {
    worked: [],
    primary: ['pov', 'day-life', 'testimonial'],
    also: ['founder', 'hold-talk', 'comment-reply'],
    avoid: ['tilt', 'scale', 'macro'],
  },
} satisfies Partial<Record<IndustryId, IndustryTypes>>

const TYPES = new Map<string, IndustryTypes>(Object.entries(INDUSTRY_TYPES))

/** An industry's id, which may be missing. */
type Industry = string | null | undefined

export function industryById(id: Industry) {
  const types = id ? TYPES.get(id) : undefined
  return types && id ? { id, name: industryName(id), ...types } : undefined
}

/** The types that are offered for an industry, the most promising first. */
export function industryVideoTypes(id: Industry) {
  const industry = industryById(id)
  if (!industry) return [...OTHER_INDUSTRY_TYPES]
  const { worked, primary, also, avoid } = industry
  const leading = worked.filter(([, winners]) => winners >= WORKED_LEADS_FROM)
  const all = [...leading.map(typeOf), ...primary, ...worked.map(typeOf), ...also]
  return unique(all, avoid).slice(0, INDUSTRY_TYPES_SHOWN)
}

/** All types that the service may pick for an industry, the most successful first. */
export function industryAiRanking(id: Industry) {
  const industry = industryById(id)
  if (!industry) return []
  const { worked, primary, also, avoid } = industry
  const best = worked.toSorted(([, a], [, b]) => b - a).map(typeOf)
  return unique([...best, ...primary, ...also], avoid).filter(videoKindById)
}

/** Why the service picks a type for an industry. */
export function whyType(id: Industry, type: string) {
  const industry = industryById(id)
  const kind = videoKindById(type)?.name
  if (!industry || !kind) return ''
  const { reasons } = creativeCopy.aiPick
  const name = industry.name.toLowerCase()
  const won = industry.worked.find(([worked, winners]) => worked === type && winners > 1)
  if (won) return reasons.worked(kind, won[1], name, won[2])
  return industry.primary.includes(type) ? reasons.primary(kind, name) : reasons.also(kind, name)
}

const typeOf = ([type]: IndustryTypes['worked'][number]) => type

const unique = (types: readonly string[], avoid: readonly string[]) =>
  [...new Set(types)].filter((type) => !avoid.includes(type))
