import { TEMPLATE_REQUESTS } from '@plivan/contract/questions.ts'
import { EXAMPLE_ADS } from '../content/example-ads.ts'
import type { Manner } from '../films/film-job.ts'
import { OrderedShapeSchema } from '../media/made/made-files.ts'
import { sentencesOf } from '../reading/sentences.ts'
import type { DescribedProduct } from '../tickets/shop.ts'
import type { Mood } from './moods.ts'

/** The lines, light, pace and music of an example ad. */
interface Build extends Manner {
  /** "{name}" is replaced by the product's name. */
  lines: readonly string[]
  music: Mood
}

/** How each example ad is made, by its id. */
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
    isGift: true,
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
  'felt-hat-hat-day': {
    lines: ['Bad day?', '{name} day.', 'That is better.'],
    music: 'playful',
    tone: 'warm',
  },
  'solitaire-before-dessert': {
    lines: ['Now, or after dessert?', 'Before dessert.', '{name}. Be quick.'],
    music: 'warm',
    pace: 'slow',
  },
  'macarons-three-for-later': {
    lines: ['One look now.', 'One more later.', '{name}. Not for sharing.'],
    music: 'playful',
    tone: 'warm',
  },
  'beech-racer-one-more-lap': {
    lines: ['No batteries.', 'No screen.', 'Just {name}.'],
    music: 'bright',
    pace: 'fast',
  },
  'satin-lipstick-midnight': {
    lines: ['Nine o’clock.', 'Midnight.', '{name}. Still perfect.'],
    music: 'dramatic',
    isNear: true,
  },
  'lambswool-not-in-here': {
    lines: ['Cold out there.', 'Not in here.', '{name} is back.'],
    music: 'warm',
    tone: 'warm',
    isNear: true,
  },
  'maple-syrup-slow-sunday': {
    lines: ['Sunday.', 'Slowly.', '{name}. No plans.'],
    music: 'calm',
    pace: 'slow',
  },
  'surprise-bunny-best-box': {
    lines: ['Best box ever.', 'Look what was in it.', '{name}!'],
    isGift: true,
    music: 'playful',
    pace: 'fast',
  },
  'two-person-tent-no-signal': {
    lines: ['No signal.', 'Finally.', 'Only {name}.'],
    music: 'calm',
    tone: 'dark',
    pace: 'slow',
  },
  'night-serum-three-drops': {
    lines: ['Long day.', 'Little effort.', '{name}. Lights out.'],
    music: 'calm',
    tone: 'dark',
    pace: 'slow',
  },
  'iron-pot-long-lunch': {
    lines: ['No hurry.', 'Good things take time.', '{name} took it.'],
    music: 'warm',
    tone: 'light',
    pace: 'slow',
  },
  'dumbbells-ten-minutes': {
    lines: ['Ten minutes.', 'That is the deal.', '{name} keeps it.'],
    music: 'dramatic',
    tone: 'dark',
    pace: 'fast',
  },
  'pearl-strand-your-t-shirt': {
    lines: ['Not for special days.', 'For a Tuesday.', '{name}, just because.'],
    music: 'bright',
    tone: 'light',
  },
  'daily-capsules-one-a-day': {
    lines: ['Every day.', 'Nothing to think about.', '{name}. That simple.'],
    music: 'bright',
    tone: 'light',
  },
  'dog-biscuits-the-bag': {
    lines: ['Fast asleep.', 'Then, this.', '{name}. Everybody is awake.'],
    music: 'playful',
    tone: 'cool',
  },
  'headphones-open-office': {
    lines: ['Too much going on.', 'One thing is enough.', '{name}.'],
    music: 'bright',
    tone: 'cool',
  },
  'b-review': {
    lines: ['Is it as good as it looks?', 'Yes.', '{name}. See for yourself.'],
    music: 'playful',
    tone: 'light',
  },
  'b-drop': {
    lines: ['Closer.', 'A little closer.', 'There: {name}.'],
    music: 'calm',
    pace: 'slow',
    isNear: true,
  },
  'j-wear': {
    lines: ['Not in a drawer.', 'Out in the light.', '{name}, every day.'],
    music: 'warm',
    isNear: true,
  },
  'j-box': {
    lines: ['Open it.', 'Slowly.', '{name}.'],
    isGift: true,
    music: 'dramatic',
    tone: 'dark',
    pace: 'slow',
  },
  'f-try': {
    lines: ['Does it suit you?', 'It does.', '{name}. Next question.'],
    music: 'playful',
    pace: 'fast',
  },
  'f-walk': {
    lines: ['Left.', 'Right.', '{name} comes along.'],
    music: 'bright',
    pace: 'fast',
  },
  'c-pour': {
    lines: ['One long look.', 'No words needed.', '{name}.'],
    music: 'calm',
    pace: 'slow',
  },
  'c-cup': {
    lines: ['Too good to be true?', 'Try it.', '{name}. Then ask again.'],
    music: 'playful',
    tone: 'warm',
  },
  'h-touch': {
    lines: ['Go on.', 'Touch it.', '{name}. Try to stop.'],
    music: 'warm',
    isNear: true,
  },
  'h-make': {
    lines: ['First, an idea.', 'Then a pair of hands.', 'Now {name}.'],
    music: 'warm',
    tone: 'warm',
  },
  'k-gift': {
    lines: ['Lid off.', 'Surprise!', '{name}.'],
    isGift: true,
    music: 'playful',
    pace: 'fast',
  },
  'k-play': {
    lines: ['Ready?', 'Go.', '{name} is off.'],
    music: 'bright',
    pace: 'fast',
  },
}

const LABEL = 'template:'

const idIn = (labels: readonly string[]) =>
  labels.find((label) => label.startsWith(LABEL))?.slice(LABEL.length)

export const followsExample = (labels: readonly string[]) => (idIn(labels) ?? '') in BUILDS

/** The example ad that the chat follows, with the product's name in its lines. */
export function exampleFor(labels: readonly string[], { name }: Pick<DescribedProduct, 'name'>) {
  const id = idIn(labels)
  const build = id === undefined ? undefined : BUILDS[id]
  if (!build) return undefined
  const { lines, ...manner } = build
  const { aspect } = EXAMPLE_ADS.find((example) => example.id === id) ?? {}
  const shape = OrderedShapeSchema.safeParse(aspect).data
  return {
    lines: lines.map((line) => line.replace('{name}', () => name)),
    ...manner,
    ...(shape && { shape }),
  }
}

/** The lines that the message box adds to say which ad or clip to follow. */
const FOLLOWS =
  /^(?:Make it like (?:the example ad “.*”\.|.* ad: ".*")|Follow the attached video “.*”\.)$/gm
const REQUESTS: Readonly<Record<string, string>> = TEMPLATE_REQUESTS

/**
 * Removes the example's own words from a request, because they are about another shop's product.
 */
export function withoutExample(text: string, labels: readonly string[]) {
  const id = idIn(labels)
  if (id === undefined) return text
  const examples = [REQUESTS[id], EXAMPLE_ADS.find((each) => each.id === id)?.prompt]
  return examples
    .flatMap((example = '') => sentencesOf(example))
    .reduce((rest, sentence) => rest.replace(sentence, ''), text.replace(FOLLOWS, ''))
    .trim()
}
