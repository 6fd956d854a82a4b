import { plural } from '../../lib/words.ts'

/** The texts about the videos or pictures of a run. Nouns are passed in the singular. */
export const VIDEOS_COPY = {
  nouns: { video: 'video', image: 'picture', mixed: 'file' },
  overview: {
    asked: (planned: number, noun: string) => `${plural(planned, noun)} asked for`,
    askedFor: (planned: number) => `You asked for ${planned}`,
    groups: (jobs: number) => `in ${plural(jobs, 'job')}`,
    stopped: (count: number, time: string) =>
      [`${count} stopped`, time && `at ${time}`].filter(Boolean).join(' '),
    /** After "2 stopped at 14:20". */
    because: {
      credits: 'because the credits ran out',
      not_allowed: 'because Meta would not allow them',
      page: 'because the product page could not be read',
      ours: 'because of a fault on our side',
      too_long: 'because they took too long',
      skipped: 'because you skipped them',
      paused: 'because the work was paused',
    } satisfies Record<string, string>,
  },
  strip: {
    label: (planned: number, noun: string) => `${plural(planned, noun)}:`,
    made: (n: number) => `${n} made`,
    notMade: (n: number) => `${n} not made`,
    making: (n: number) => `${n} being made`,
    waiting: (n: number) => `${n} to come`,
  },
  done: (made: number, noun: string) => `${plural(made, noun)} made`,
  partlyDone: (made: number, planned: number, noun: string) =>
    `${made} of ${plural(planned, noun)} made`,
}
