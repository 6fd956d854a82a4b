import { creditsAdapter } from '../../account/entry/credits.ts'
import { money2 } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { mockProducts } from '../shop/products.ts'
import {
  type CreativeTask,
  daysTo,
  drawing,
  example,
  perfOf,
  type SuggestionDefinition,
} from './definition.ts'

/** Adds the price of making the creatives. */
const priced = (task: CreativeTask) => ({
  task,
  credits: creditsAdapter.get().cost(task.spec.kind, task.spec.n),
})

/** Tells the operator what accepting a suggestion for creatives does, one sentence per effect. */
export const effectsOf = ({ spec: { kind, n, product } }: CreativeTask, credits: number) => [
  `Makes ${plural(n, kind)} of the ${mockProducts.find(({ id }) => id === product)?.name ?? 'product'}`,
  `Shows you the plan before it spends ${plural(credits, 'credit')}`,
  'Nothing is posted, and no ad money is spent',
]

const PLAN = { verb: 'Plan it', tone: '' } as const

export const REMAKE_UNBOXING: SuggestionDefinition = {
  id: 'sg-dup',
  get(context) {
    const perf = perfOf(context, 'c-1')
    const product = mockProducts.find(({ id }) => id === 'p-4')
    if (!perf || !product) return undefined
    const cost = money2(perf.cpo ?? 0)
    const hasAds = context.campaigns.groups.some(
      ({ productId, campaignIds }) => productId === product.id && campaignIds.length > 0,
    )
    return {
      title: `Remake the unboxing reel for the ${product.name}`,
      why: `${perf.orders} sales at ${cost} each · the ${product.short} has ${hasAds ? 'no video yet' : 'no ads yet'}`,
      num: String(perf.orders),
      numSub: 'sales from the unboxing reel',
      stats: [
        [String(perf.orders), 'sales from the reel'],
        [cost, 'a sale'],
        hasAds ? ['0', `videos of the ${product.short}`] : ['No ads', `for the ${product.short}`],
      ],
      ...PLAN,
      art: 'sunset',
      ex: 'unboxing',
      kind: 'Video',
      ...priced({
        title: 'Create 1 unboxing video of the Sunset Wall Mosaic',
        desc: `The Pet Portrait unboxing idea (${perf.orders} sales at ${cost}), made for the Sunset Wall Mosaic. 15 seconds, captions only.`,
        spec: {
          kind: 'video',
          product: 'p-4',
          n: 1,
          vtype: 'unboxing',
          voice: 'captions',
          len: 15,
        },
      }),
    }
  },
  pics: () => [
    example('unboxing', 'Pet Portrait · unboxing'),
    drawing('sunset', 'Sunset Wall Mosaic'),
  ],
}

const HALLOWEEN_BY = 'Oct 3'

export const HALLOWEEN_VIDEOS: SuggestionDefinition = {
  id: 'sg-hw',
  occ: 't-hw',
  get: (context) => ({
    title: 'Make 2 Halloween videos of the Sunset Wall Mosaic',
    why: `Needed by ${HALLOWEEN_BY} · last year it sold out by Oct 20`,
    num: HALLOWEEN_BY,
    numSub: 'the last day for the videos',
    stats: [
      [`${daysTo(context, 't-hw', 52)} days`, 'to Halloween'],
      [HALLOWEEN_BY, 'the videos are needed by'],
      ['+20%', 'ad prices in late October'],
    ],
    ...PLAN,
    art: 'sunset',
    ex: 'halloween',
    kind: 'Video',
    occasion: 'Halloween',
    ...priced({
      title: 'Create 2 Halloween videos of the Sunset Wall Mosaic',
      desc: `Two 15-second Reels for Halloween, needed by ${HALLOWEEN_BY}. Last year it sold out by Oct 20.`,
      spec: {
        kind: 'video',
        product: 'p-4',
        n: 2,
        theme: 'halloween',
        vtype: 'process',
        voice: 'captions',
        len: 15,
      },
    }),
  }),
  pics: () => [example('halloween', 'Halloween · Oct 31'), drawing('sunset', 'Sunset Wall Mosaic')],
}

export const BLACK_FRIDAY_IMAGES: SuggestionDefinition = {
  id: 'sg-bf',
  occ: 't-bf',
  get: (context) => ({
    title: 'Make 4 Black Friday images of the Starter Kit',
    why: 'Needed by Oct 16 · last year the kit sold 41% more that week',
    num: 'Oct 16',
    numSub: 'the last day for the images',
    stats: [
      [`${daysTo(context, 't-bf', 79)} days`, 'to Black Friday'],
      ['Oct 16', 'the images are needed by'],
      ['+41%', 'kits sold that week last year'],
    ],
    ...PLAN,
    art: 'kit',
    ex: 'flatlay',
    kind: 'Images',
    occasion: 'Black Friday',
    ...priced({
      title: 'Create 4 Black Friday images of the Starter Kit',
      desc: 'For Black Friday (Nov 27), ready by Oct 16 so they can be tested from Nov 6.',
      spec: { kind: 'image', product: 'p-2', n: 4, theme: 'bf', look: 'flatlay' },
    }),
  }),
  pics: () => [example('flatlay', 'Black Friday · Nov 27'), drawing('kit', 'Mosaic Starter Kit')],
}

export const CHRISTMAS_IMAGES: SuggestionDefinition = {
  id: 'sg-xmas',
  occ: 't-xm',
  get: (context) => ({
    title: 'Make 2 “order by Dec 5” images of the Pet Portrait',
    why: 'Portraits take 7 working days · the last day to order is Dec 5',
    num: 'Dec 5',
    numSub: 'the last day to order',
    stats: [
      [`${daysTo(context, 't-xm', 97)} days`, 'to Christmas'],
      ['Dec 5', 'the last day to order'],
      ['7', 'working days for a portrait'],
    ],
    ...PLAN,
    art: 'pet',
    ex: 'xmas',
    kind: 'Images',
    occasion: 'Christmas',
    ...priced({
      title: 'Create 2 “order by Dec 5” images of the Pet Portrait',
      desc: 'For Christmas: portraits take 7 working days, so the last day to order is Dec 5.',
      spec: { kind: 'image', product: 'p-1', n: 2, theme: 'xmas', look: 'lifestyle' },
    }),
  }),
  pics: () => [
    example('xmas', 'Christmas · order by Dec 5'),
    drawing('pet', 'Pet Portrait Mosaic'),
  ],
}
