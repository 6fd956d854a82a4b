import type { ExampleAd } from '@plivan/contract/records/content.ts'

type Example = Pick<ExampleAd, 'id' | 'category' | 'adType' | 'prompt'>

/** Ads to start from. The id is the name of the video too. */
export const EXAMPLE_ADS: Example[] = [
  {
    id: 'smoke-and-fig-evening',
    category: 'home',
    adType: 'mood',
    prompt:
      'A 15 second video in three quiet shots: the light goes out, one flame, the whole evening.',
  },
  {
    id: 'speckle-mug-first-cup',
    category: 'home',
    adType: 'mood',
    prompt: 'A 15 second video of the first ten minutes of a day, before anybody needs anything.',
  },
  {
    id: 'gift-box-wrapped',
    category: 'home',
    adType: 'unboxing',
    prompt: 'A 15 second video for people who buy gifts too late. Open on the ribbon.',
  },
  {
    id: 'dusk-lamp-clocks-on',
    category: 'home',
    adType: 'before_after',
    prompt: 'A 15 second video that shows the same corner before and after.',
  },
  {
    id: 'fluted-vase-stays',
    category: 'home',
    adType: 'showcase',
    prompt: 'A 15 second video in which everything changes but the product.',
  },
  {
    id: 'soap-trio-stack',
    category: 'care',
    adType: 'showcase',
    prompt: 'A 15 second video that counts three reasons, each with a shot of its own.',
  },
  {
    id: 'dinner-tapers-better-light',
    category: 'home',
    adType: 'before_after',
    prompt: 'A 15 second video: the same table, the same food, and then one thing more.',
  },
  {
    id: 'stone-teapot-kettle-on',
    category: 'kitchen',
    adType: 'story',
    prompt: 'A 15 second video of the minutes before a guest arrives.',
  },
  {
    id: 'garden-balm-hands',
    category: 'care',
    adType: 'problem',
    prompt: 'A 15 second video that opens on hard work and ends on the product.',
  },
  {
    id: 'potted-fern-grows',
    category: 'home',
    adType: 'story',
    prompt: 'A 15 second video that compares the first day with the ninetieth.',
  },
]
