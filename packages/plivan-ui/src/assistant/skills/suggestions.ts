import { ASSISTANT_REQUESTS, NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { SUGGESTIONS_MAX } from '../assistant-constants.ts'
import type { AssistantCampaign } from './campaign-skill.ts'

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

/** Suggests first questions about the shop's own products and campaigns. */
export function assistantSuggestionsOf(
  products: readonly { name: string }[],
  campaigns: readonly AssistantCampaign[],
  features = FEATURE_LATER,
): Suggestion[] {
  const [product, other = product] = products
  const running = campaigns.filter(({ isRunning }) => isRunning)
  const known = running.length > 0 ? running : campaigns
  // A name that several campaigns share does not say which one is meant.
  const campaign = known.find((one) =>
    known.every((other) => other === one || other.name !== one.name),
  )
  const credits = suggest('account', ASSISTANT_REQUESTS.credits)
  const code = features.createDiscountCode ? [suggest('code', ASSISTANT_REQUESTS.discount)] : []
  const own =
    product || campaign
      ? [
          ...(product ? [suggest('reel', ASSISTANT_REQUESTS.reel(product.name))] : []),
          credits,
          ...(campaign?.budget
            ? [suggest('budget', ASSISTANT_REQUESTS.budget(campaign.name))]
            : []),
          ...(other ? [suggest('images', ASSISTANT_REQUESTS.pictures(other.name))] : []),
          ...(campaign && !other
            ? [suggest('upload', ASSISTANT_REQUESTS.upload(campaign.name))]
            : []),
          ...code,
        ]
      : [...GENERIC.map((text) => suggest('generic', text)), credits, ...code]
  return [
    ...own.slice(0, SUGGESTIONS_MAX - 2),
    suggest('how_to', ASSISTANT_REQUESTS.textOnVideo),
    suggest('numbers', NUMBER_QUESTIONS.salesLastWeek),
  ]
}

/** For a shop without products and campaigns. */
const GENERIC = [ASSISTANT_REQUESTS.anyVideo, ASSISTANT_REQUESTS.anyPictures]

const suggest = (kind: Suggestion['kind'], text: string) => ({ kind, text, icon: ICONS[kind] })
