import type { LockReason } from '../../model/status/lock-reason.ts'

export const FOLLOWUP_COPY = {
  label: 'Message',
  message: 'Ask for a change or a new version',
  answer: 'Or answer in your own words',
  withFiles: 'Say what to do with this',
  choices: 'Usual reasons',
  send: 'Send',
  unclear: 'Is this your answer? Press Enter again to send it, or say a little more.',
  /** Why an approval above the box has to wait. */
  wordsFirst: 'Your message is not sent yet. Send it first, or clear it.',
  fileFirst: 'Your file is not sent yet. Say what it is for, or remove it.',
  /** Why nothing can be sent now. */
  locked: {
    planning: 'The plan is being changed. You can write again in a moment.',
    jobs: 'Answer and review above, in the parts of this chat',
    working: 'You can write again when this is made',
    review: 'Review what is ready first',
    planner: 'Planning is busy. This goes on by itself.',
    meta: 'Meta does not answer. This goes on by itself.',
    metaLimit: 'Meta’s usage limit is reached. Try again in a while.',
    queued: 'You can write again when this is made',
    waiting: 'One moment, the question is on its way',
    job: 'Write in the chat that this belongs to',
  } satisfies Record<LockReason, string>,
}
