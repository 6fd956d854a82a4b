import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ROUTES } from '../../core/routes.ts'
import { usd, usdShort } from '../../lib/figures.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import type {
  MessageContext,
  AssistantCampaign,
  CampaignFacts,
  SkillReply,
} from './campaign-skill.ts'
import { namesOf } from './match-names.ts'
import { renderMatch } from './match-renders.ts'
import { normalised } from './words.ts'

const COPY = ASSISTANT_COPY.upload

/** Offers to add a render from the Library to a campaign as an ad. */
export function uploadReply(
  { said, message }: Record<'said' | 'message', string>,
  campaign: AssistantCampaign,
  facts: CampaignFacts,
  asked: MessageContext,
): SkillReply {
  const { renders, rendersStatus, rendersError } = facts
  if (rendersStatus === 'error') return { say: [COPY.failed(rendersError ?? '')] }
  if (rendersStatus !== 'ready' && renders.length === 0) return { say: [COPY.loading] }

  const which = (...candidates: readonly LibraryItem[]) => {
    const nextSteps = [...new Set(candidates.map((render) => fullName(render, renders)))]
    const names = namesOf(nextSteps.map((name) => ({ name })))
    return {
      say: [(nextSteps.length === 1 ? ASSISTANT_COPY.doYouMean : COPY.which)(names)],
      nextSteps,
    }
  }
  const attached = renders.find(({ id }) => id === asked.mediaAssetId)
  // A message that is only a name answers our question, even if another render was attached before.
  // A campaign may have the name of a render.
  const isCampaign = normalised(said) === normalised(campaign.name)
  const chosen = !isCampaign && renderCalled(said, attached ? [attached, ...renders] : renders)
  if (chosen) return cardFor(chosen, 'name', campaign, facts)
  const match = renderMatch(renders, message, campaign.name)
  const known = attached ?? renders.find(({ id }) => id === asked.meant.mediaAssetId)
  if (known) {
    const others = match.kind === 'unsure' ? match.candidates : []
    // Of several renders with the same name, the attached one is meant.
    if (attached && others.some(({ name }) => name !== attached.name)) {
      return which(attached, ...others.filter((render) => render !== attached))
    }
    const names = match.kind === 'one' && match.by !== 'newest' ? match.render : known
    if (names !== known) return which(known, names)
    const isAdded = attached && attached.id !== asked.earlierMediaAssetId
    return cardFor(known, isAdded ? 'attached' : 'meant', campaign, facts)
  }
  if (match.kind === 'none') return { say: [COPY.none] }
  // The requested render is unfinished or deleted, and the newest one must not replace it.
  const requestedId = asked.mediaAssetId ?? asked.meant.mediaAssetId
  const isOther = match.kind === 'one' && match.by === 'newest' && requestedId
  if (isOther) return { say: [COPY.notFound] }
  if (match.kind === 'one') return cardFor(match.render, match.by, campaign, facts)
  return match.candidates.length > 0 ? which(...match.candidates) : { say: [COPY.notFound] }
}

/** The first render with this full name. */
export const renderCalled = (name: string, renders: readonly LibraryItem[]) =>
  renders.find((render) => normalised(fullName(render, renders)) === normalised(name))

/** Returns a render's name, with its product or kind if these tell it from others of that name. */
function fullName({ name, product, media }: LibraryItem, renders: readonly LibraryItem[]) {
  const alike = renders.filter((render) => render.name === name)
  const isOther = {
    product: alike.some((render) => render.product !== product),
    media: alike.some((render) => render.media !== media),
  }
  return [name, isOther.product && product, isOther.media && COPY.kinds[media]]
    .filter(Boolean)
    .join(' · ')
}

function cardFor(
  render: LibraryItem,
  by: keyof typeof COPY.found,
  campaign: AssistantCampaign,
  { currency, renders }: CampaignFacts,
): SkillReply {
  const { id, media } = render
  const name = fullName(render, renders)
  const budget = campaign.budget > 0 ? usdShort(campaign.budget, currency) : null
  const spend = usd(campaign.spend, currency)
  const purchases = ASSISTANT_COPY.purchases(campaign.purchases)
  const { rows } = ASSISTANT_COPY.budget
  return {
    say: [
      { b: name },
      COPY.found[by](COPY.kinds[media]) + COPY.running(campaign.name, budget, spend, purchases),
    ],
    card: {
      head: {
        ico: 'megaphone',
        title: COPY.head(campaign.name),
        meta: ASSISTANT_COPY.review,
      },
      kv: [
        { k: COPY.rows.render, v: name, strong: true },
        { k: COPY.rows.campaign, v: campaign.name },
        { k: COPY.rows.placement, v: COPY.placements[media] },
        { k: COPY.rows.budget, v: COPY.stays(budget) },
        { k: rows.spend, v: spend },
        { k: rows.purchases, v: String(campaign.purchases) },
      ],
      buttons: [
        { label: COPY.pickAnother, style: 'ghost', route: ROUTES.library },
        {
          label: COPY.upload,
          style: 'primary',
          action: { type: 'attach', creativeId: id, campaignId: campaign.id },
        },
      ],
      applied: { done: [COPY.applied], say: [COPY.appliedSay(campaign.name)] },
    },
  }
}
