import { STATUS_COPY } from '../../kit/copy/status-copy.ts'
import { plural } from '../../lib/words.ts'

/** The status texts of a chat, for the chat list and for the head of the opened chat. */
export const TASK_STATUS_COPY = {
  archived: 'Archived',
  metaLimit: 'Meta’s usage limit is reached',
  jobMetaLimit: 'A job is at Meta’s usage limit',
  waitingForMeta: 'Waiting for Meta',
  waitingForPlanner: 'Waiting for the planner',
  waitingBehindOwn: 'Waiting for your other work',
  waitingForSlot: 'Waiting to start',
  planning: 'Planning',
  planningFailed: 'Planning failed',
  stopped: 'Stopped',
  answer: STATUS_COPY.question,
  approvePlan: STATUS_COPY.planReady,
  readyToRun: STATUS_COPY.readyToRun,
  running: 'Being made',
  making: (item: number, total: number) => `Making ${item} of ${total}`,
  approveFrames: 'Approve key frames',
  readyToReview: 'Ready to review',
  doneWithIssues: (failed: number, jobs: number) => `${failed} of ${plural(jobs, 'job')} failed`,
  paused: STATUS_COPY.paused,
  done: STATUS_COPY.done,
  inLibrary: STATUS_COPY.inLibrary,
  inData: STATUS_COPY.inData,
  notStarted: STATUS_COPY.notStarted,
}
