import type { AskAnswer, AskRequest } from '@plivan/contract/records/assistant.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { type AssistantAnswer, answerOf, assistantLanesOf } from '../skills/ask-answer.ts'
import { handoverCard } from '../skills/reply-card.ts'
import { appScreens } from '../skills/screens.ts'
import { assistantState } from './assistant-state.ts'
import { loadAssistantRenders, readAssistantRender } from './renders.ts'

const COPY = ASSISTANT_COPY.ask

export interface Ask {
  message: string
  conversation: NonNullable<AskRequest['conversation']>
  mediaAssetId?: string | undefined
  /** The render that the message before was about. */
  earlierMediaAssetId?: string | undefined
  /** The address of the page on which the operator asked, and what that page shows. */
  path: string
  page: AskRequest['page']
}

/** Asks the server. Never rejects: a failure is returned as an answer. */
export async function askServer(ask: Ask): Promise<AssistantAnswer> {
  const { message, conversation, mediaAssetId, path, page } = ask
  const { platform, support } = assistantState(path)
  try {
    const answer = await api.assistant.ask({
      message,
      conversation,
      lanes: assistantLanesOf(platform),
      screens: appScreens(platform).map(({ id, name, text }) => ({ id, name, text })),
      ...(mediaAssetId && { mediaAssetId }),
      ...(page && { page }),
      ...(support && { support }),
    })
    if (answer.lane === 'campaign_change') await readShop(answer, ask)
    const earlier = conversation.filter(({ role }) => role === 'user').map(({ text }) => text)
    // The shop may have changed while the server was answering.
    return answerOf(answer, { ...ask, earlier }, assistantState(path))
  } catch (error) {
    return askRefusal(error, ask, support)
  }
}

/**
 * Loads the campaigns, renders and products that a campaign change needs. The answer reports what
 * could not be loaded.
 */
async function readShop(
  { laneCampaignId: campaignId, laneMediaAssetId }: AskAnswer,
  { mediaAssetId, earlierMediaAssetId }: Ask,
) {
  const { campaigns } = getAdapters()
  const [read] = await Promise.allSettled([
    campaigns.load(),
    loadAssistantRenders(),
    useProductsStore.getState().refresh(),
  ])
  const known = read.status === 'fulfilled' ? (read.value.data?.campaigns ?? []) : []
  if (campaignId && known.every(({ id }) => id !== campaignId)) await campaigns.reload()
  const renderIds = new Set([laneMediaAssetId, mediaAssetId, earlierMediaAssetId])
  await Promise.all(
    [...renderIds].flatMap((id) => (id ? readAssistantRender(id).catch(() => {}) : [])),
  )
}

function askRefusal(
  error: unknown,
  { message, mediaAssetId }: Pick<Ask, 'message' | 'mediaAssetId'>,
  support: boolean,
): AssistantAnswer {
  const refusal = refusalOf(error)
  const reason = errorMessage(error)
  if (refusal === 'failed') {
    return {
      say: [[COPY.failed(reason)]],
      refusal,
      ...(support && { card: handoverCard(message, 'offer') }),
    }
  }
  const say = refusal === 'busy' ? COPY.busy : COPY.unreachable(reason)
  return { say: [[say]], refusal, nextSteps: [message], mediaAssetId }
}

function refusalOf(error: unknown) {
  if (!isPlivanApiError(error)) return 'failed'
  if (error.code === 'RATE_LIMITED' || error.status === 429) return 'busy'
  return error.code === 'UPSTREAM_UNAVAILABLE' ? 'unreachable' : 'failed'
}
