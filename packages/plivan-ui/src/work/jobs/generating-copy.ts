import type { Media } from '@plivan/contract/records/variant.ts'
import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'

/** The texts of the generating panel. */
export const GENERATING_COPY = {
  region: 'Work in progress',
  fold: 'Fold away',
  showAll: 'Show all',
  showAllOf: (n: number) => `Show all ${num(n)}`,
  foot: { openLibrary: 'All in the Library', leave: 'It goes on when you leave' },
  /** Shown above the rows while finished videos wait for a review. */
  note: {
    fresh: (n: number) => `${num(n)} new`,
    count: (n: number) => `${plural(n, 'video')} to review`,
    sub: (names: readonly string[]) => names.join(', '),
    review: 'Review',
    later: 'Later',
  },
  started: 'Started. It comes to the Library when it is ready.',
  dismissedWaiting: 'Paused. You can go on with it in its chat.',
  notSent: (reason: string) => `Your answer was not sent. ${reason}`,
  steps: {
    writing: 'Writing an answer',
    askingPlan: 'The plan is ready for your yes',
    answer: 'Waits for your answer',
    questionStep: (place: number, total: number) => `Question ${place} of ${total}`,
    planningChat: 'Planning',
    planning: { video: 'Planning the video', image: 'Planning the pictures' } satisfies Record<
      Media,
      string
    >,
    frames: 'Drawing the key frames',
    awaitingFrames: 'Key frames to approve',
    awaitingReview: (noun: string) => `${noun} to approve`,
    renderingImage: 'Making the pictures',
    renderingVideo: (count: number) => `Making ${plural(count, 'video')}`,
    videosWait: 'Ready for your review',
    ready: 'Ready',
    metaLimit: 'Meta’s usage limit is reached',
  },
  /** Explains each count in the pill and in the panel's head. */
  counted: {
    generating: 'Chats that are being worked on',
    toAnswer: 'Chats that wait for your answer or your yes',
    toReview: 'Finished videos and pictures to review',
    failed: 'Chats that could not be finished',
    ready: 'Chats that are done or ready to review',
  },
  heads: {
    answer: 'Waiting for you',
    generating: 'Being made',
    failed: 'Could not be finished',
    ready: 'Ready',
  },
  actions: {
    reviewFrames: 'See frames',
    review: (noun: string) => `See ${noun.toLowerCase()}`,
    reviewVideos: 'Review',
    reviewImages: 'See pictures',
    openLibrary: 'Open Library',
    tryAgain: 'Try again',
    dismiss: 'Dismiss',
    openTask: 'Open chat',
    seePlan: 'See plan',
    answer: 'Answer',
    answerInChat: 'Answer in chat',
    openChat: 'Open chat',
  },
  /** For screen readers, which may read a button without the row around it. */
  actionLabel: (action: string, title: string) => `${action}: ${title}`,
  /** What waits at a gate. */
  gates: { product_samples: 'Product', other: 'Results' },
}
