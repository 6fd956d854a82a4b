import { atMetaLimit, waitsForMeta } from '@plivan/contract/records/execution.ts'
import type { Tone } from '../../../kit/look/tones.ts'
import { queuePlace } from '../../../lib/words.ts'
import type { JobRow, JobState } from '../../../work/reading/job-rows.ts'
import { failureReason, failureText } from '../../../work/runs/failure-text.ts'

interface JobTag {
  label: string
  tone: Tone
}

const TAGS: Record<JobState, JobTag> = {
  executing: { label: 'Being made', tone: 'blue' },
  pending: { label: 'Waiting to start', tone: 'amber' },
  review: { label: 'To review', tone: 'amber' },
  attention: { label: 'Needs you', tone: 'amber' },
  input: { label: 'Asks something', tone: 'amber' },
  done: { label: 'Done', tone: 'green' },
  failed: { label: 'Needs you', tone: 'red' },
  paused: { label: 'Paused', tone: 'neutral' },
  missing: { label: 'Not made', tone: 'neutral' },
  starting: { label: 'Starting', tone: 'neutral' },
}

/** The state of one job of a chat, in a word or two. */
export function jobTag({ state, ticket }: JobRow): JobTag {
  const tag = TAGS[state]
  const run = ticket?.execution
  if (state === 'failed' && run?.status === 'failed') return { ...tag, label: failureReason(run) }
  const place = run?.queuePosition
  return state === 'pending' && place ? { ...tag, label: queuePlace(place) } : tag
}

/** What a job is doing or why it stopped. May be empty. */
export function jobLine({ state, ticket }: JobRow) {
  const run = ticket?.execution
  if (!run) return ''
  const isWaitingForMeta = waitsForMeta(run) || atMetaLimit(run)
  const tellsProgress = state === 'executing' || state === 'attention' || isWaitingForMeta
  if (tellsProgress) return run.progress?.trim() ?? ''
  return state === 'failed' && run.status === 'failed' ? failureText(run) : ''
}
