export const STATUS_COPY = {
  notStarted: 'Not started',
  question: 'Answer 1 question',
  planReady: 'Approve plan',
  readyToRun: 'Ready to run',
  paused: 'Paused',
  done: 'Done',
  inLibrary: 'In the Library',
  inData: 'In Data',
  readyDot: 'Ready to start. Open the task and approve the plan',
  failedDot: 'Planning failed. Open the task to retry or skip',
  executionFailedDot: 'Something went wrong. Open the task to try again',
}

export const TASKS_COPY = { retry: 'Retry' }
