import type { ExampleAd } from '@plivan/contract/records/content.ts'

type Example = Pick<ExampleAd, 'id' | 'category' | 'adType' | 'prompt' | 'aspect'> & {
  /** Omitted for the shop's own films, whose titles are in the catalogue. */
  title?: string
  hasNoPoster?: true
}

/** The example ads in display order. The id is also the name of the film. */
export const EXAMPLE_ADS: Example[] = [
  {
    id: 'smoke-and-fig-evening',
    category: 'fragrance',
    adType: 'macro',
    prompt:
      'A 15 second video in three quiet shots: the light goes out, one flame, the whole evening.',
  },
  {
    id: 'felt-hat-hat-day',
    title: 'Hat day',
    category: 'fashion',
    adType: 'first-look',
    prompt:
      'A short video for our wool felt hat on a warm orange ground. It tips a little and settles on its stand. Ask “Bad hair day?”, answer “Hat day.” and end on the price.',
  },
  {
    id: 'speckle-mug-first-cup',
    category: 'kitchen',
    adType: 'day-life',
    prompt: 'A 15 second video of the first ten minutes of a day, before anybody needs anything.',
  },
  {
    id: 'solitaire-before-dessert',
    title: 'Ask before dessert',
    category: 'jewelry',
    adType: 'tilt',
    prompt:
      'Our solitaire ring turning slowly in window light, so that the stone catches it. The words are for somebody who is about to propose and is nervous about it. Keep it light, not solemn.',
  },
  {
    id: 'gift-box-wrapped',
    category: 'gifts',
    adType: 'gift-reaction',
    prompt: 'A 15 second video for people who buy gifts too late. Open on the ribbon.',
  },
  {
    id: 'macarons-three-for-later',
    title: 'Three for later',
    category: 'food',
    adType: 'macro',
    prompt:
      'Our macarons stacked on a cake stand, with the top one landing last. Deep raspberry red behind them, so that the pastels shine. One line about sharing, or rather not sharing.',
  },
  {
    id: 'dusk-lamp-clocks-on',
    category: 'home',
    adType: 'before-after',
    prompt: 'A 15 second video that shows the same corner before and after.',
  },
  {
    id: 'beech-racer-one-more-lap',
    title: 'One more lap',
    category: 'kids',
    adType: 'in-use',
    prompt:
      'Our wooden racer drives past some building blocks, slows down for the camera and is gone. It needs no batteries and has no screen, and that is the whole point. A wide one for the website, please.',
    aspect: '16:9',
  },
  {
    id: 'fluted-vase-stays',
    category: 'home',
    adType: 'in-use',
    prompt: 'A 15 second video in which everything changes but the product.',
  },
  {
    id: 'satin-lipstick-midnight',
    title: 'Red at midnight',
    category: 'beauty',
    adType: 'macro',
    prompt:
      'A close-up of our red satin lipstick turning up out of its case. The one thing to say is that it lasts: red at nine, still red at midnight. Pink ground, blinds on the wall.',
  },
  {
    id: 'lambswool-not-in-here',
    title: 'Not in here',
    category: 'fashion',
    adType: 'touch',
    prompt:
      'The first cold week is coming and the lambswool jumpers are back. Stack all four colours, close enough to see the knit, and let the last one drop onto the pile. Make it feel warm.',
  },
  {
    id: 'soap-trio-stack',
    category: 'beauty',
    adType: 'touch',
    prompt: 'A 15 second video that counts three reasons, each with a shot of its own.',
  },
  {
    id: 'maple-syrup-slow-sunday',
    title: 'Sunday, slowly',
    category: 'food',
    adType: 'live-demo',
    prompt:
      'Pour our maple syrup over a tall stack of pancakes in one take and let it run down the sides. As few words as you can. It should make people hungry on a Saturday evening.',
  },
  {
    id: 'dinner-tapers-better-light',
    category: 'home',
    adType: 'before-after',
    prompt: 'A 15 second video: the same table, the same food, and then one thing more.',
  },
  {
    id: 'surprise-bunny-best-box',
    title: 'Best box ever',
    category: 'kids',
    adType: 'gift-reaction',
    prompt:
      'A birthday video for the soft bunny. The lid flies off, confetti, and there it is. Joke about children who like the box better than the present.',
  },
  {
    id: 'two-person-tent-no-signal',
    title: 'No signal, finally',
    category: 'other',
    adType: 'in-use',
    prompt:
      'Our two-person tent at night under a few stars, lit from inside. No signal out there, and that is the good news. Wide format for the top of the shop’s page.',
    aspect: '16:9',
  },
  {
    id: 'stone-teapot-kettle-on',
    category: 'kitchen',
    adType: 'live-demo',
    prompt: 'A 15 second video of the minutes before a guest arrives.',
  },
  {
    id: 'night-serum-three-drops',
    title: 'Three drops, lights out',
    category: 'beauty',
    adType: 'macro',
    prompt:
      'A calm evening video for the night serum. The bottle turns slowly on a dark plum ground. Say how little work it is: three drops, then bed.',
  },
  {
    id: 'iron-pot-long-lunch',
    title: 'Low heat, long lunch',
    category: 'kitchen',
    adType: 'live-demo',
    prompt:
      'The green cast-iron pot on a sunny yellow ground. Lift the lid and show the soup inside. It is for people who cook on Sundays and are in no hurry.',
  },
  {
    id: 'garden-balm-hands',
    category: 'beauty',
    adType: 'in-use',
    prompt: 'A 15 second video that opens on hard work and ends on the product.',
  },
  {
    id: 'dumbbells-ten-minutes',
    title: 'Ten minutes, that’s the deal',
    category: 'fitness',
    adType: 'in-use',
    prompt:
      'A video for our pair of dumbbells that does not shout. Promise ten minutes a day and nothing about how anybody looks. Dark ground, orange weights, strong evening light.',
  },
  {
    id: 'potted-fern-grows',
    category: 'home',
    adType: 'before-after',
    prompt: 'A 15 second video that compares the first day with the ninetieth.',
  },
  {
    id: 'pearl-strand-your-t-shirt',
    title: 'Grandma’s pearls, your T-shirt',
    category: 'jewelry',
    adType: 'in-use',
    prompt:
      'Show our pearl strand worn with a fine gold chain, close enough to see every pearl. I want people under forty to think they could wear it on a Tuesday. No dressing up, no evening gown.',
  },
  {
    id: 'daily-capsules-one-a-day',
    title: 'One a day',
    category: 'supplements',
    adType: 'macro',
    prompt:
      'Show the jar of daily capsules with a few in front of it and one in the air. Say only how simple it is: one a day, nothing to mix. No health claims.',
  },
  {
    id: 'dog-biscuits-the-bag',
    title: 'Then, the bag',
    category: 'pets',
    adType: 'in-use',
    prompt:
      'Every dog owner knows it: fast asleep until the bag rustles. Tell that joke with a full bowl of our oat biscuits and the red ball. Blue ground, and end on the price.',
    hasNoPoster: true,
  },
  {
    id: 'headphones-open-office',
    title: 'Open-plan office: closed',
    category: 'other',
    adType: 'macro',
    prompt:
      'Our wireless headphones turning on their stand, on a clear blue ground. They are for people who cannot think in an open-plan office. One joke, no list of features.',
  },
]
