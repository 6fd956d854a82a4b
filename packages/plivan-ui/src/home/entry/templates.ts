import { industryName } from '../../brands/entry/industries.ts'
import { num } from '../../lib/figures.ts'
import type { ReferenceAd } from '../../tasks/entry/brand-ad-words.ts'
import { industryById } from '../../wizard/entry/industry-types.ts'
import { videoKindById } from '../../wizard/entry/video-kinds.ts'
import { TEMPLATE_SEEDS } from '../templates/seeds.ts'

const EXAMPLE_STAT = 'Example ad · recreate it with your product'

export interface TemplateSeed {
  id: string
  name: string
  industry: string
  /** The id of a video type, such as "first-look". */
  type: string
  /** The first request of a new chat. */
  words: string
  clip: string
  poster: string
  /** Whether this is one of the service's own successful videos. */
  mine?: boolean
  /** Whether the service has an example ad with the same id. */
  example?: boolean
  /** The ad of another brand that the template recreates. */
  ad?: ReferenceAd
  /** Why the template is a good starting point. */
  stat?: string
}

/** An ad that a shop can recreate with its own product. */
export type Template = ReturnType<typeof template>

export const template = (seed: TemplateSeed) => ({
  ...seed,
  mine: seed.mine === true,
  stat: seed.stat ?? statOf(seed),
})

function statOf({ mine, example, industry, type }: TemplateSeed) {
  if (mine) return workedStat(industry, type) ?? 'One of our winning videos'
  return example ? EXAMPLE_STAT : sellsIn(industry)
}

export function templateById(id: string) {
  const seed = TEMPLATE_SEEDS.find((one) => one.id === id)
  return seed && template(seed)
}

/** The data of a template that the message box needs. */
export const recreateOf = ({ id, name, words, poster, example, ad }: Template) => ({
  id,
  name,
  prompt: words,
  poster,
  example,
  ad,
})

/** The properties of the analytics event for recreating a template. */
export const templateRecreateStarted = (
  { id, type, example }: Pick<Template, 'id' | 'type' | 'example'>,
  source: string,
) => ({ template_id: id, source, video_type: type || undefined, example: example === true })

const SHORT_INDUSTRY: Partial<Record<string, string>> = {
  'wall-art': 'Wall art',
  gifts: 'Gifts',
  books: 'Books',
  beauty: 'Beauty',
  fashion: 'Fashion',
  jewelry: 'Jewelry',
  food: 'Food & drink',
  'home-decor': 'Home',
  kids: 'Kids',
  clothes: 'Clothes',
  fitness: 'Fitness',
  supplements: 'Supplements',
  pets: 'Pets',
  kitchen: 'Kitchen',
  other: 'Other',
}

export const templateIndustryName = (id: string) => SHORT_INDUSTRY[id] ?? industryName(id)
export const templateTypeName = (type: string) => videoKindById(type)?.name ?? type

const sellsIn = (industry: string) => `Sells in ${templateIndustryName(industry).toLowerCase()}`

/** How often a video type won in an industry, or null if it never did. */
export function workedStat(industry: string, type: string) {
  const row = industryById(industry)?.worked.find(([worked]) => worked === type)
  if (!row) return null
  const [, winners, orders] = row
  const name = templateIndustryName(industry).toLowerCase()
  const head =
    winners === 1
      ? `Our winning ${name} video`
      : `${winners} of our winning ${name} videos are this type`
  return orders ? `${head} · ${num(orders)} orders` : head
}
