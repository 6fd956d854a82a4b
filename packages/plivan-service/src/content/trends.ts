import type { Trend } from '@plivan/contract/records/content.ts'

/** What sells now. The id is the name of the film too. */
export const TRENDS: Omit<Trend, 'clip' | 'poster'>[] = [
  {
    id: 'stone-teapot-kettle-on',
    label: 'Selling now',
    title: 'The slow reveal',
    line: 'One object, one light, and five quiet seconds before the price.',
    startText:
      'A 15 second video with a slow reveal: one object, one light, five quiet seconds, and then the price.',
  },
  {
    id: 'gift-box-wrapped',
    label: 'This week',
    title: 'Gifts for late people',
    line: 'Say that it comes wrapped, and by when it is there.',
    startText:
      'A 15 second video for people who buy gifts late. Show that it comes wrapped, and say by when it is there.',
  },
  {
    id: 'smoke-and-fig-evening',
    label: 'Rising',
    title: 'Lights off',
    line: 'Begin in the dark, and let the product bring the light.',
    startText: 'A 15 second video that begins in the dark until the product brings the light.',
  },
  {
    id: 'speckle-mug-first-cup',
    label: 'Sells every autumn',
    title: 'The first ten minutes',
    line: 'Your product in somebody’s morning, before the day begins.',
    startText:
      'A 15 second video of the first ten minutes of a morning, with my product in the middle of it.',
  },
]
