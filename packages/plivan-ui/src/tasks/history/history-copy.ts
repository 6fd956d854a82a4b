import { plural } from '../../lib/words.ts'
import { TASK_STATUS_COPY } from '../../work/reading/status-copy.ts'

const { waitingForPlanner, waitingBehindOwn, waitingForMeta, waitingForSlot, metaLimit } =
  TASK_STATUS_COPY

/** The texts of a chat's history. */
export const HISTORY_COPY = {
  title: (number: number) => `History of chat ${number}`,
  steps: 'Steps',
  milestones: 'Milestones',
  history: 'History',
  loading: 'Reading the history',
  empty: 'Nothing has happened yet',
  details: 'Details',
  updates: (count: number) => plural(count, 'update'),
  created: 'Chat started',
  planReady: 'Plan ready',
  waitingForAnswer: 'Waited for your answer',
  reviewSaved: 'Your review was saved',
  paused: 'Paused',
  waiting: {
    planner: waitingForPlanner,
    own: waitingBehindOwn,
    meta: waitingForMeta,
    metaLimit,
    slot: waitingForSlot,
  },
  earlierRun: (outcome: string) => `Earlier run: ${outcome}`,
  outcome: { done: 'finished', failed: 'failed', cancelled: 'paused', unknown: 'ended early' },
  finishedIn: (duration: string) => `Done in ${duration}`,
  runningFor: (duration: string) => `Running for ${duration}`,
  upcoming: 'To come',
  /** Steps that a run takes without listing them. */
  unlistedStep: 'Getting started',
  claudeCost: (dollars: string) => dollars,
  /** Explains the cost of a step. */
  stepCost: (calls: number, failed: number, models: string[]) =>
    [plural(calls, 'call'), failed > 0 && `${failed} failed`, ...models]
      .filter(Boolean)
      .join(' · '),
  claudeTotal: (dollars: string, calls: number) => `${dollars} in ${plural(calls, 'model call')}`,
  claudeFailed: (count: number) => `${count} failed`,
  claudeNote: 'included in your credits',
  jobs: 'Jobs',
  jobsTotal: (dollars: string, calls: number, jobs: number) =>
    `${dollars} in ${plural(calls, 'model call')} for ${plural(jobs, 'job')}`,
  jobCalls: (calls: number) => plural(calls, 'model call'),
}
