import { FEATURE_LATER } from '../../core/feature-later.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { SUGGESTIONS_MAX } from '../assistant-constants.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import type { AssistantCampaign } from './campaign-skill.ts'

const COPY = ASSISTANT_COPY.suggestions

const ICONS = {
  reel: 'video',
  account: 'credit',
  budget: 'dollar',
  images: 'image',
  upload: 'upload',
  code: 'tag',
  how_to: 'help',
  numbers: 'chart',
  generic: 'sparkle',
} satisfies Record<string, IconName>

export interface Suggestion {
  text: string
  kind: keyof typeof ICONS
  icon: IconName
}

/** What a new conversation could begin with, about the shop's own products and campaigns. */
export function assistantSuggestionsOf(
  products: readonly { name: string }[],
  campaigns: readonly AssistantCampaign[],
  features = FEATURE_LATER,
): Suggestion[] {
  const [product, other = product] = products
  const campaign = campaigns.find(({ isRunning }) => isRunning) ?? campaigns[0]
  const credits = suggest('account', COPY.credits)
  const code = features.createDiscountCode ? [suggest('code', COPY.code)] : []
  const own =
    product || campaign
      ? [
          ...(product ? [suggest('reel', COPY.reel(product.name))] : []),
          credits,
          ...(campaign ? [suggest('budget', COPY.budget(campaign.name))] : []),
          ...(other ? [suggest('images', COPY.images(other.name))] : []),
          ...(campaign && !other ? [suggest('upload', COPY.upload(campaign.name))] : []),
          ...code,
        ]
      : [...COPY.generic.map((text) => suggest('generic', text)), credits, ...code]
  return [
    ...own.slice(0, SUGGESTIONS_MAX - 2),
    suggest('how_to', COPY.howTo),
    suggest('numbers', COPY.numbers),
  ]
}

const suggest = (kind: Suggestion['kind'], text: string) => ({ kind, text, icon: ICONS[kind] })
