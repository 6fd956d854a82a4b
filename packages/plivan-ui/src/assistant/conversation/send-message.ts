import { startTimer } from '../../core/analytics/timer.ts'
import { track } from '../../core/analytics/track.ts'
import type { AssistantAnswer } from '../skills/ask-answer.ts'
import { meansRenderBefore } from '../skills/campaign-skill.ts'
import type { AssistantItem } from '../skills/conversation-items.ts'
import { slashCommandOf } from '../skills/slash-commands.ts'
import { turnsIn } from '../skills/turns.ts'
import { type Ask, askServer } from './ask.ts'
import {
  append,
  changeShownItem,
  focusAssistant,
  newId,
  useConversation,
} from './conversation-store.ts'
import { rememberConversation } from './saved-conversations.ts'

/** Where a message came from. */
export type Origin =
  | { source: 'typed' | 'card_option' }
  | { source: 'suggestion'; suggestionKind: string }
  /** A suggested next question, about the same render as the question before. */
  | { source: 'next_step'; mediaAssetId: string | undefined }

const TYPED: Origin = { source: 'typed' }

type Place = Pick<Ask, 'path' | 'page'>

/** Asks the assistant. The answer is added to the conversation unless the operator has left it. */
export async function sendMessage(text: string, place: Place, origin = TYPED) {
  const message = text.trim()
  const { items, attached } = useConversation.getState()
  if (!message || isAwaited(message, items)) return
  const elapsed = startTimer()
  const isStep = origin.source === 'next_step'
  const earlier = lastAnswered(items)
  const openItemId = place.page?.itemId
  // "Put it into Gift boxes" means the render before, unless another item has been opened since.
  const meansEarlier = meansRenderBefore(message) && openItemId === earlier.openItemId
  const earlierId = meansEarlier ? earlier.renderId : undefined
  const mediaAssetId = isStep ? origin.mediaAssetId : (attached?.id ?? earlierId)
  const [askedId, thinkingId] = [newId(), newId()]
  append(
    [
      {
        kind: 'user',
        id: askedId,
        text: message,
        mediaAssetId,
        openItemId,
        task: { status: 'idle' },
      },
      { kind: 'thinking', id: thinkingId },
    ],
    message,
  )
  if (!isStep) useConversation.setState({ attached: null })
  // The window may be closed before the answer arrives.
  void rememberConversation()
  track('assistant_message_sent', {
    source: origin.source,
    suggestion_kind: origin.source === 'suggestion' ? origin.suggestionKind : undefined,
    skill: 'ask',
    slash_command: slashCommandOf(message),
    has_attachment: mediaAssetId !== undefined,
    length: message.length,
    turn_index: items.filter(({ kind }) => kind === 'user').length,
  })

  const answer = await askServer({
    message,
    conversation: turnsIn(items),
    mediaAssetId,
    earlierMediaAssetId: earlier.renderId,
    ...place,
  })
  // If the waiting item is gone, the operator has left the conversation or stopped waiting.
  if (!changeShownItem(thinkingId, () => [])) return
  append(itemsOf(answer), useConversation.getState().title)
  if (answer.refusal) markRefused(askedId)
  track('assistant_reply_received', {
    skill: 'ask',
    outcome: answer.refusal ? 'refused' : 'answered',
    refusal_reason: answer.refusal,
    has_card: answer.card !== undefined,
    next_steps_count: answer.nextSteps?.length ?? 0,
    latency_ms: elapsed(),
  })
  await rememberConversation()
}

/** True for the second click of a double click on a chip, which must not ask again. */
function isAwaited(message: string, items: readonly AssistantItem[]) {
  const [asked, last] = items.slice(-2)
  return last?.kind === 'thinking' && asked?.kind === 'user' && asked.text === message
}

/** Returns the render that the last answered message is about, and what was open on the page. */
function lastAnswered(items: readonly AssistantItem[]) {
  const at = items.findLastIndex((item) => item.kind === 'user' && !item.refused)
  const asked = items[at]
  const renderIds = items.slice(at).flatMap((item) => {
    if ('mediaAssetId' in item) return item.mediaAssetId ?? []
    const buttons = (item.kind === 'card' && item.card.buttons) || []
    return buttons.flatMap(({ action }) => (action?.type === 'attach' ? action.creativeId : []))
  })
  return {
    renderId: renderIds.at(-1),
    openItemId: asked?.kind === 'user' ? asked.openItemId : undefined,
  }
}

function itemsOf({ say, card, nextSteps = [], mediaAssetId, refusal }: AssistantAnswer) {
  const refused = refusal !== undefined
  const items: AssistantItem[] = say.map((line) => ({
    kind: 'bot',
    id: newId(),
    say: line,
    ...(refused && { refused }),
  }))
  if (card) items.push({ kind: 'card', id: newId(), card, applied: false })
  if (nextSteps.length > 0) {
    items.push({ kind: 'steps', id: newId(), steps: [...nextSteps], mediaAssetId })
  }
  return items
}

/** Marks a message that got no answer, so that later requests leave it out. */
const markRefused = (id: number) =>
  changeShownItem(id, (item) => (item.kind === 'user' ? [{ ...item, refused: true }] : [item]))

/** Stops waiting. A late answer is not shown. */
export function stopWaiting(thinkingId: number) {
  focusAssistant()
  changeShownItem(thinkingId, () => [])
}
