import type { Message } from '@plivan/contract/records/message.ts'
import type { AnalysisState } from '@plivan/contract/records/request.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { PLANNING } from '../../../work/constants.ts'
import {
  isProductChange,
  orderedMessages,
  pendingQuestion,
} from '../../../work/questions/pending-question.ts'
import { initialMessage, isLocalMessage, legacyMessages } from './message-kinds.ts'
import { plainExplanation } from './plain-explanation.ts'
import { failedRunResult, runExplanation } from './run-explanation.ts'

/** A message as the chat shows it. */
export interface MessageItem {
  kind: 'message'
  message: Message
  /** The operator's answer to a question of the agent. */
  reply: Message | null
  /** Whether this question still waits for an answer. */
  pending: boolean
  /** The agent's message that the operator's message answers. */
  question: Message | null
  sending: boolean
}

/** Marks the start of a new round, before its first message. */
interface DividerItem {
  kind: 'divider'
  revision: number
}

export type ThreadItem = DividerItem | MessageItem

/** The messages of a chat and the dividers between its rounds, oldest first. */
export function threadItems(snapshot: TicketSnapshot): ThreadItem[] {
  const { requests, messages } = snapshot
  const source = messages.length > 0 ? orderedMessages(messages) : legacyMessages(requests)
  const pending = pendingQuestion(snapshot)
  const byRemoteId = new Map(
    source.flatMap((message) => (message.remoteId ? [[message.remoteId, message] as const] : [])),
  )
  const replies = repliesTo(source)
  const states = new Map(
    messages.length > 0
      ? requests.map(({ revision, analysisState }) => [revision - 1, analysisState] as const)
      : [],
  )
  const shown = shownMessages(snapshot, source)
  return shown.flatMap((message, place): ThreadItem[] => {
    const isAgent = message.role === 'agent'
    const item: MessageItem = {
      kind: 'message',
      message,
      reply: (isAgent && replies.get(message.remoteId)) || null,
      pending: pending?.id === message.id,
      question: (!isAgent && byRemoteId.get(message.answer?.toMessageId ?? '')) || null,
      sending: isLocalMessage(message),
    }
    const before = shown[place - 1]
    return before && opensRound(message, before, states.get(before.revision))
      ? [{ kind: 'divider', revision: message.revision }, item]
      : [item]
  })
}

/** The first answer to each question, by the `remoteId` of the question. */
function repliesTo(source: readonly Message[]) {
  const replies = new Map<string, Message>()
  for (const message of source) {
    const asked = message.answer?.toMessageId
    const isReply = message.role === 'user' && !isProductChange(message)
    if (asked && isReply && !replies.has(asked)) replies.set(asked, message)
  }
  return replies
}

function shownMessages(snapshot: TicketSnapshot, source: readonly Message[]) {
  const { ticket, messages, results } = snapshot
  const { execution } = ticket
  const told = toldElsewhere(snapshot)
  const failed = failedRunResult(execution, results)
  const explanation = runExplanation(execution, results)?.text
  const fault = execution.status === 'failed' ? execution.error?.trim() : undefined
  const opening = initialMessage(messages)

  return source.flatMap((message, place) => {
    // The brief at the top of the chat already shows this message.
    if (place === 0 && message === opening) return []
    const explains = message.role === 'agent' && message.text && message.id === failed?.id
    const shown = explains ? { ...message, text: plainExplanation(message.text ?? '') } : message
    if (saysNothingNew(shown, told)) return []
    const { role, text, question, attachments } = shown
    // The explanation of the failed run already says the same.
    if (explains && !question && text === explanation) return []
    const isFault = role === 'agent' && !question && attachments.length === 0
    return isFault && fault && text?.trim() === fault ? [] : shown
  })
}

/** A message that the operator adds before the planner has finished belongs to the previous round. */
function opensRound(message: Message, before: Message, state: AnalysisState | undefined) {
  if (message.revision === before.revision) return false
  if (message.role !== 'user' || before.role !== 'user' || !state) return true
  return state !== 'superseded' && !(PLANNING.includes(state) && isLocalMessage(message))
}

/** The newest question that was answered, with its answer. */
export function lastAnswered(snapshot: TicketSnapshot) {
  for (const item of threadItems(snapshot).toReversed()) {
    if (item.kind === 'message' && item.message.question && item.reply) {
      return { question: item.message, reply: item.reply }
    }
  }
  return null
}

/** The texts that a chat shows with its plans and results. */
function toldElsewhere({ ticket, plans, results }: TicketSnapshot): Set<string> {
  const summaries = [ticket.execution.result, ...results.map(({ result }) => result)].map(
    (result) => result?.summary,
  )
  const texts = [...plans.map(({ willDo }) => willDo), ...summaries]
  return new Set(texts.flatMap((text) => (typeof text === 'string' && text.trim()) || []))
}

/**
 * Whether a message of the agent has nothing to show, or only a text that the chat shows elsewhere.
 */
function saysNothingNew(message: Message, told: Set<string>) {
  const { role, text, question, attachments, calls = [] } = message
  if (role !== 'agent' || question || attachments.length > 0) return false
  const words = text?.trim() ?? ''
  const tellsSteps = calls.some(
    ({ jobIndex, step, error }) =>
      plainExplanation(error ?? '') || (jobIndex === null && step !== undefined),
  )
  return words === '' ? !tellsSteps : told.has(words)
}
