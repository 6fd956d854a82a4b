import { formatLength } from '../../lib/format-time.ts'
import { plural } from '../../lib/words.ts'

/** The texts about the results of a finished run. */
export const RESULTS_COPY = {
  version: (version: number) => `Version ${version}:`,
  noResults: 'This run ended without results.',
  round: (revision: number, finishedAt: string) => `Version ${revision + 1} · ${finishedAt}`,
  tabs: {
    label: 'Parts of the answer',
    summary: 'Summary',
    tab: (position: number, label: string) => `${position}. ${label}`,
  },
  card: {
    image: (at: number) => `Picture ${at + 1}`,
    video: (at: number) => `Video ${at + 1}`,
    images: (count: number) => plural(count, 'picture'),
    videos: (count: number) => plural(count, 'video'),
    kindImage: 'Picture',
    kindVideo: 'Video',
    duration: formatLength,
    done: 'ready',
    failed: 'not made',
    line: (kind: string, version: number, state: string) => `${kind} · v${version} · ${state}`,
    ad: (position: number) => `Ad ${position}`,
    adRun: (count: number) => (count > 0 ? `Made ${plural(count, 'ad')}` : 'No ads were made'),
  },
  job: {
    loading: 'Reading what this job made',
    outcomes: 'What became of the jobs',
    jobs: (numbers: string, count: number) => `${count === 1 ? 'Job' : 'Jobs'} ${numbers}`,
  },
  final: {
    ready: (count: number, adRun: boolean) => `${plural(count, adRun ? 'ad' : 'file')} ready`,
    nothing: 'Nothing was made',
    videos: (count: number) => plural(count, 'video'),
    photos: (count: number) => plural(count, 'picture'),
    skipped: (count: number) => `${count} left out`,
    failed: (count: number) => `${plural(count, 'job')} failed`,
    library: 'Library',
    summary: 'Job by job',
    hide: 'Hide',
  },
  retry: {
    retry: 'Try again',
    retryHint: 'Runs the failed jobs again',
    again: (count: number, noun: string) => `Make ${plural(count, noun)} again`,
    againHint: 'Makes all that is missing in one go',
    retrying: 'The failed jobs run again',
    makingAgain: (count: number, noun: string) =>
      `${plural(count, noun)} ${count === 1 ? 'is' : 'are'} being made again`,
  },
  notMade: {
    label: 'What was not made',
    heading: 'Not made or left out',
    allMade: 'All of them are made now',
    making: 'Being made',
    made: 'Made',
    makeAgain: 'Make it again',
    makeAgainName: (name: string) => `Make ${name} again`,
    makeAgainFree: (name: string) =>
      `Make ${name} again. It costs nothing until this chat has a new plan`,
    started: 'It is being made again',
  },
}
