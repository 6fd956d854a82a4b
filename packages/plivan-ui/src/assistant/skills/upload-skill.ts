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

  const which = (...candidates: readonly LibraryItem[]) => ({
    say: [(candidates.length === 1 ? ASSISTANT_COPY.doYouMean : COPY.which)(namesOf(candidates))],
    nextSteps: [...new Set(candidates.map(({ name }) => name))],
  })
  // A message that is only a name answers our question, even if another render was attached before.
  const chosen = renders.find(({ name }) => normalised(name) === normalised(said))
  if (chosen) return cardFor(chosen, 'name', campaign, facts)
  const match = renderMatch(renders, message, campaign.name)
  const attached = renders.find(({ id }) => id === asked.mediaAssetId)
  const known = attached ?? renders.find(({ id }) => id === asked.meant.mediaAssetId)
  if (known) {
    if (attached && match.kind === 'unsure' && match.candidates.length > 0) {
      return which(attached, ...match.candidates.filter((render) => render !== attached))
    }
    const names = match.kind === 'one' && match.by !== 'newest' ? match.render : known
    if (names !== known) return which(known, names)
    return cardFor(known, attached ? 'attached' : 'meant', campaign, facts)
  }
  if (match.kind === 'none') return { say: [COPY.none] }
  // The requested render is still being made, so the newest finished one must not replace it.
  const isOther = match.kind === 'one' && match.by === 'newest' && asked.meant.mediaAssetId
  if (isOther) return { say: [COPY.notFound] }
  if (match.kind === 'one') return cardFor(match.render, match.by, campaign, facts)
  return match.candidates.length > 0 ? which(...match.candidates) : { say: [COPY.notFound] }
}

function cardFor(
  { id, name, media }: LibraryItem,
  by: keyof typeof COPY.found,
  campaign: AssistantCampaign,
  { currency }: CampaignFacts,
): SkillReply {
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
