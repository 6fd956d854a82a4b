import type { Message } from '@plivan/contract/records/message.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { THREAD_COPY } from './thread-copy.ts'

/** One step of the agent, finished or under way. */
export interface StepLineData {
  key: string
  /** Shown before a finished line. */
  icon: IconName
  /** A `waiting` step needs the operator. */
  state: 'current' | 'waiting' | 'done'
  words: string
  /** A short hint after the text of the line. */
  hint: string | null
  /** Shown when the line is expanded. */
  detail: string[]
}

/** The icons for the kinds of steps that the service names. */
const TURN_ICONS: Partial<Record<string, IconName>> = {
  read: 'file',
  look: 'eye',
  search: 'search',
  write: 'edit',
}

/** The steps that the agent took while preparing an answer. */
export function turnLines({ role, calls = [] }: Pick<Message, 'role' | 'calls'>): StepLineData[] {
  // The calls of jobs are shown with the jobs.
  const own = calls.filter(({ jobIndex }) => jobIndex === null)
  const isTold = own.some(({ step }) => step !== undefined)
  if (role !== 'agent' || !isTold) return []
  const lines = own.flatMap(({ step, status }, place): StepLineData[] =>
    step
      ? [
          {
            key: `call-${place}`,
            icon: TURN_ICONS[step.kind] ?? 'sparkle',
            state: status === 'running' ? 'current' : 'done',
            words: step.line,
            hint: null,
            detail: step.detail,
          },
        ]
      : [],
  )
  return lines.length > 0 ? lines : [THOUGHT]
}

/** Shown when none of the agent's calls has a description. */
const THOUGHT: StepLineData = {
  key: 'thought',
  icon: 'sparkle',
  state: 'done',
  words: THREAD_COPY.thought,
  hint: null,
  detail: [],
}
