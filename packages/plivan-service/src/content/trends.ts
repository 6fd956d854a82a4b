import type { Trend } from '@plivan/contract/records/content.ts'

/** The current trends. The id is also the name of the film. */
export const TRENDS: Omit<Trend, 'clip' | 'poster'>[] = [
  {
    id: 'stone-teapot-kettle-on',
    label: 'Selling now',
    title: 'The slow reveal',
    line: 'One object, one light, and five quiet seconds before the price.',
    startText: 'A slow, quiet 15-second video, close up.',
  },
  {
    id: 'gift-box-wrapped',
    label: 'This week',
    title: 'Gifts for late people',
    line: 'For everybody who remembers on the last day.',
    startText: 'A 15-second video for people who buy gifts late. It says “You did not forget”.',
  },
  {
    id: 'smoke-and-fig-evening',
    label: 'Rising',
    title: 'Lights off',
    line: 'Begin in the dark, and let the product bring the light.',
    startText: 'A dark 15-second video with calm music.',
  },
  {
    id: 'speckle-mug-first-cup',
    label: 'Sells every autumn',
    title: 'The first ten minutes',
    line: 'Your product in somebody’s morning, before the day begins.',
    startText: 'A slow 15-second video in warm light that says “Before the day begins”.',
  },
]
