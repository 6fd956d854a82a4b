import { plural } from '../../lib/words.ts'

/** The texts about plans and their approval. */
export const PLAN_COPY = {
  untitled: 'The plan',
  approved: 'Approved',
  lead: 'Here is how I would make it.',
  revised: (round: number) => `Here is plan ${round}.`,
  after: 'This plan costs nothing before you approve it.',
  line: (title: string) => `Plan: ${title}`,
  changes: 'What changes',
  changesOf: (name: string, version: number) => `What changes in version ${version} of “${name}”`,
  replaced: (round: number) => `Plan ${round} was replaced by a later one`,

  tag: {
    video: (count: number) => plural(count, 'video'),
    image: (count: number) => plural(count, 'picture'),
  },
  madeLike: 'Where each comes from',
  video: (n: number) => `Video ${n}`,
  daysRunning: (days: number) => `running for ${plural(days, 'day')}`,
  versions: (count: number) => plural(count, 'version'),
  ownVideo: (names: string) => `follows your ${names}`,
  newIdea: 'a new idea',
  undecided: 'an ad that works, picked once the run starts',
  credits: 'credits',
  free: 'Reading your figures is free',
  picked: (what: string) => `I picked: ${what}`,
  inYourWords: (words: string) => `In your words: ${words}`,
}
