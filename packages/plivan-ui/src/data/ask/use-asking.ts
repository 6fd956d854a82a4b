import { useRef, useState } from 'react'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { track } from '../../core/analytics/track.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { AskResult, Vote } from './ask-result.ts'

type Phase =
  | { kind: 'idle' }
  | { kind: 'thinking'; line: string }
  | { kind: 'answer'; result: AskResult; vote: Vote | null }

/** The part of the data adapter that this hook uses. */
interface Answerer {
  thinkingFor: (question: string) => string
  ask: (question: string, options: { prior?: AskResult }) => Promise<AskResult | null>
  rateAnswer: (vote: Vote, result: AskResult) => Promise<ActionResult>
  clearAsked: () => void
}

interface AskOptions {
  source: 'typed' | 'suggested' | 'link'
  /** The index of a suggested question. */
  suggestion?: number | undefined
}

const IDLE: Phase = { kind: 'idle' }

/** Manages the question on the page, the wait for its answer, and the answer. */
export function useAsking(adapter: Answerer, notify: (result: ActionResult) => void) {
  const field = useRef<HTMLInputElement>(null)
  const [value, setValue] = useState('')
  const [phase, setPhase] = useState<Phase>(IDLE)
  /** The answer that the next question follows up. */
  const [prior, setPrior] = useState<AskResult>()
  /** The number of the newest question. Answers to earlier ones are dropped. */
  const newest = useRef(0)
  /** The last question. Any other text in the field is a new question and is not cleared. */
  const asked = useRef('')
  /** The answer that the last question followed up, needed to ask that question again. */
  const followed = useRef<AskResult>(undefined)
  const clearAsked = () => setValue((held) => (held.trim() === asked.current ? '' : held))

  async function ask(words: string, { source, suggestion }: AskOptions) {
    const question = words.trim()
    if (!question) return
    newest.current += 1
    const own = newest.current
    const about = prior ?? (question === asked.current ? followed.current : undefined)
    asked.current = question
    followed.current = about
    setValue(question)
    setPrior(undefined)
    setPhase({ kind: 'thinking', line: adapter.thinkingFor(question) })
    track('data_question_asked', {
      source,
      suggestion_index: suggestion,
      is_follow_up: about !== undefined,
      question_length: question.length,
    })
    const askedAt = performance.now()
    const result = await adapter.ask(question, { ...(about && { prior: about }) })
    if (own !== newest.current) return
    if (result) {
      track('data_answer_received', {
        known: result.known,
        failed: result.failed === true,
        from_cache: result.fromCache === true,
        latency_ms: Math.round(performance.now() - askedAt),
      })
    }
    setPhase(result ? { kind: 'answer', result, vote: null } : IDLE)
  }

  function followUp(result: AskResult) {
    setPrior(result)
    clearAsked()
    field.current?.focus()
  }

  async function vote(result: AskResult, chosen: Vote, before: Vote | null) {
    const show = (shown: Vote | null) =>
      setPhase((now) =>
        now.kind === 'answer' && now.result === result ? { ...now, vote: shown } : now,
      )
    show(chosen)
    const outcome = await adapter.rateAnswer(chosen, result)
    notify(outcome)
    track('data_answer_action', { action: `vote_${chosen}`, success: outcome.ok })
    if (!outcome.ok) show(before)
  }

  function close() {
    // Also drops an answer that has not arrived yet.
    newest.current += 1
    setPhase(IDLE)
    setPrior(undefined)
    followed.current = undefined
    clearAsked()
    adapter.clearAsked()
  }

  const placeholder = prior ? DATA_COPY.ask.followUpPlaceholder : DATA_COPY.ask.placeholder
  return { field, value, setValue, placeholder, phase, ask, followUp, vote, close }
}
