import type { Manner } from '../films/film-job.ts'
import type { Described } from '../tickets/shop.ts'
import type { Mood } from './read-wishes.ts'

/** What makes an example ad: how it tells its idea, its light, its pace and its music. */
interface Build extends Manner {
  /** "{name}" is the product at hand. */
  lines: readonly string[]
  music: Mood
}

/** By the ids of the example ads. */
const BUILDS: Readonly<Record<string, Build>> = {
  'smoke-and-fig-evening': {
    lines: ['Lights off.', '{name}. Nothing else.', 'Evening, sorted.'],
    music: 'calm',
    tone: 'dark',
    pace: 'slow',
  },
  'speckle-mug-first-cup': {
    lines: ['Nobody needs you yet.', 'Ten minutes, and {name}.', 'Then the day may start.'],
    music: 'warm',
    tone: 'light',
    pace: 'slow',
  },
  'gift-box-wrapped': {
    lines: ['You forgot the present.', 'Again.', '{name}. You did not forget.'],
    music: 'playful',
    pace: 'fast',
  },
  'dusk-lamp-clocks-on': {
    lines: ['The sun clocks off.', '{name} clocks on.', 'Stay up a little.'],
    music: 'calm',
    tone: 'dark',
  },
  'fluted-vase-stays': {
    lines: ['Seasons change.', 'Rooms change.', '{name} stays.'],
    music: 'warm',
    pace: 'fast',
  },
  'soap-trio-stack': {
    lines: ['One: it looks good.', 'Two: it lasts.', 'Three: it is yours.'],
    music: 'bright',
    pace: 'fast',
    tone: 'light',
  },
  'dinner-tapers-better-light': {
    lines: ['The same day.', 'The same you.', 'And then {name}.'],
    music: 'warm',
    tone: 'dark',
  },
  'stone-teapot-kettle-on': {
    lines: ['They ring in five minutes.', 'Phone away.', '{name} is ready. So are you.'],
    music: 'playful',
  },
  'garden-balm-hands': {
    lines: ['That was a long day.', 'You did all of it.', 'Now {name}.'],
    music: 'warm',
    isNear: true,
  },
  'potted-fern-grows': {
    lines: ['Day one.', 'Day ninety.', '{name}. Better every day.'],
    music: 'bright',
    tone: 'light',
  },
}

const LABEL = 'template:'

/** The example that a chat began with, told for another product. */
export function exampleFor(labels: readonly string[], { name }: Pick<Described, 'name'>) {
  const id = labels.find((label) => label.startsWith(LABEL))?.slice(LABEL.length)
  const build = id === undefined ? undefined : BUILDS[id]
  if (!build) return undefined
  const { lines, ...manner } = build
  return { lines: lines.map((line) => line.replace('{name}', name)), ...manner }
}
