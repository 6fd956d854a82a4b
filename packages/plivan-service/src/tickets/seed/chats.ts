import type { DemoProject } from '../../projects/demo-projects.ts'
import type { TicketState } from '../states.ts'

export interface SeedChat {
  title: string
  request: string
  state: TicketState
  minutesAgo: number
  archived?: boolean
  project?: DemoProject
  /** The chat belongs to another member of the shop. */
  isColleagues?: boolean
  /** The operator's next request after the first round: new work, or an edit of the result. */
  followUp?: { request: string; state: TicketState; isEdit?: boolean }
}

const HOUR = 60
const DAY = 24 * HOUR

/** The chats of a shop that has used the application for some weeks, newest first. */
export const SHOP_CHATS: SeedChat[] = [
  {
    title: 'Hearth candle, autumn launch',
    project: 'Long evenings',
    request:
      'Three 15-second videos for the Hearth candle. Open on the flame, one line about the scent, end on the price.',
    state: 'plan',
    minutesAgo: 9,
  },
  {
    title: 'Something for the dusk lamp',
    project: 'Long evenings',
    request: 'A video for the Dusk lamp, for the first dark evenings.',
    state: 'question',
    minutesAgo: 14,
  },
  {
    title: 'Fluted vase, three openings',
    request: 'Three videos of the Fluted vase. Same vase, three first lines.',
    state: 'running',
    minutesAgo: 18,
  },
  {
    title: 'Speckle mug in the morning',
    request: 'Two videos for the Speckle mug: the first cup, before anybody wakes up.',
    state: 'frames',
    minutesAgo: 25,
  },
  {
    title: 'Teapot and tapers for dinner guests',
    request: 'Three videos of the Stone teapot and the Dinner tapers, for people who have guests.',
    state: 'results',
    minutesAgo: 50,
  },
  {
    title: 'Mugs for the office kitchen',
    request: 'A video for the Speckle mug, for people who keep losing theirs at work.',
    state: 'results',
    minutesAgo: 55,
    isColleagues: true,
  },
  {
    title: 'Hand wash, before the holidays',
    request: 'Two pictures of the Rosemary Hand Wash. Guests look at the soap, they always do.',
    state: 'behind-own-runs',
    minutesAgo: 70,
  },
  {
    title: 'Soap, for the top of the shop page',
    project: 'Bath and kitchen',
    request: 'Four pictures of the Soap trio for the shop page. Clean, but with a wink.',
    state: 'done',
    minutesAgo: 3 * HOUR,
  },
  {
    title: 'Which ads sold best last month?',
    request: 'Which of our ads sold best last month? Show me the numbers.',
    state: 'done',
    minutesAgo: 7 * HOUR,
  },
  {
    title: 'Thank-you cards with the soap',
    request: 'Two pictures of the Soap trio to say thank you to our regulars.',
    state: 'plan',
    minutesAgo: 20 * HOUR,
    isColleagues: true,
  },
  {
    title: 'Diffuser, the sleep angle',
    request: 'A video for the Pebble diffuser. Somebody who cannot sleep, then can.',
    state: 'done',
    minutesAgo: 1.4 * DAY,
    followUp: { request: 'Love it. One more video, same idea, but as a gift.', state: 'question' },
  },
  {
    title: 'Hands in the garden',
    project: 'Bath and kitchen',
    request:
      'Two videos for the Garden Balm and the Rosemary Hand Wash, with soil under the nails.',
    state: 'partial',
    minutesAgo: 2 * DAY,
  },
  {
    title: 'Jam jars, no more',
    request: 'Two pictures of the Fluted vase beside a jam jar, and a video of it.',
    state: 'asks-while-running',
    minutesAgo: 2.2 * DAY,
  },
  {
    title: 'What do our ads cost per order?',
    request: 'How much did each order cost us last week? I want the numbers by ad.',
    state: 'meta-limit',
    minutesAgo: 2.6 * DAY,
  },
  {
    title: 'Matches and smoke',
    request: 'A video of the Dinner tapers, lit with a match that burns down to the fingers.',
    state: 'not-allowed',
    minutesAgo: 3 * DAY,
  },
  {
    title: 'Figs for small flats',
    request: 'A video for the Fig & Cedar diffuser. No flame, so landlords like it too.',
    state: 'done',
    minutesAgo: 4 * DAY,
    followUp: {
      request: 'Take the words off, please. I want to write my own.',
      state: 'results',
      isEdit: true,
    },
  },
  {
    title: 'Balm at the spring market',
    request: 'A video for the Garden Balm that I can loop on the tablet at our market stand.',
    state: 'done',
    minutesAgo: 4.5 * DAY,
    isColleagues: true,
  },
  {
    title: 'A fern that forgives',
    request: 'A video of the Potted fern, for people who forget to water things.',
    state: 'paused',
    minutesAgo: 5 * DAY,
  },
  {
    title: 'Sunrise print for north-facing rooms',
    request: 'A video for the Sunrise print. No view, no problem.',
    state: 'approved',
    minutesAgo: 8 * DAY,
  },
  {
    title: 'Lamp for the long evenings',
    project: 'Long evenings',
    request: 'A video for the Dusk lamp, with the sun going down behind it.',
    state: 'second-version',
    minutesAgo: 9.8 * DAY,
  },
  {
    title: 'Teapot, poured in one go',
    request: 'Two videos of the Stone teapot. One long pour, no cuts.',
    state: 'declined',
    minutesAgo: 12.3 * DAY,
  },
  {
    title: 'Gift box countdown',
    request: 'Three videos for the Fireside gift box. Ten days to order, then seven, then three.',
    state: 'short-of-credits',
    // Dated before the shop received its present credits.
    minutesAgo: 13 * DAY,
  },
  {
    title: 'Soap for the bathroom shelf',
    project: 'Bath and kitchen',
    request: 'Two videos of the Soap trio. Funny, but you want to be clean afterwards.',
    state: 'done',
    minutesAgo: 15.9 * DAY,
  },
  {
    title: 'Hand wash for the shop page',
    request: 'Two pictures of the Rosemary Hand Wash, upright and square.',
    state: 'done',
    minutesAgo: 21.1 * DAY,
    isColleagues: true,
  },
  {
    title: 'Something green for the window',
    request: 'A video for the Potted fern. It grows on you, and that is the joke.',
    state: 'done',
    minutesAgo: 26.7 * DAY,
  },
  {
    title: 'Mugs, Monday to Saturday',
    project: 'Mugs, all week',
    request: 'Two videos of the Speckle mug: one for quiet people, one for busy weeks.',
    state: 'done',
    minutesAgo: 34.4 * DAY,
  },
  {
    title: 'Wide pictures for the newsletter',
    request: 'Two pictures of the Stone teapot and the Dinner tapers, wide enough for an email.',
    state: 'done',
    minutesAgo: 40.8 * DAY,
  },
  {
    title: 'Gifts for people who are late',
    request: 'Two videos and two pictures of the Fireside gift box. We wrap, they get the credit.',
    state: 'done',
    minutesAgo: 48.2 * DAY,
  },
  {
    title: 'The vase, without flowers',
    request: 'Two videos of the Fluted vase. It has to look good when it is empty.',
    state: 'done',
    minutesAgo: 54.9 * DAY,
  },
  {
    title: 'Summer set, last call',
    request: 'Two pictures of the Fluted vase for the end of summer.',
    state: 'done',
    minutesAgo: 60 * DAY,
    archived: true,
  },
  {
    title: 'Three scents, three candles',
    project: 'Long evenings',
    request: 'Three videos for the Hearth candle, one for each scent, and a picture of it.',
    state: 'done',
    minutesAgo: 66.3 * DAY,
  },
  {
    title: 'First try with the mug',
    request: 'A video for the Speckle mug.',
    state: 'planning-stopped',
    minutesAgo: 70 * DAY,
    archived: true,
  },
]

/** The chats of an account without a paid plan, so nothing in them has cost credits. */
export const LOOKING_CHATS: SeedChat[] = [
  {
    title: 'A first video for the candle',
    request: 'A 15-second video for the Hearth candle. Lights off, wick lit.',
    state: 'plan',
    minutesAgo: 12,
  },
]
