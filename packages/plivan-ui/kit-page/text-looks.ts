import type { DesignWords } from '../src/overlays/entry/layer.ts'

/** Clips of the demonstration shop that also exist without text */
export const BACKDROPS = {
  lamp: 'dusk-lamp-clocks-on',
  fig: 'fig-diffuser-no-flame',
  vase: 'fluted-vase-stays',
  candle: 'smoke-and-fig-evening',
  mug: 'speckle-mug-first-cup',
  teapot: 'stone-teapot-kettle-on',
}

export interface ShownLook {
  item: string
  on: keyof typeof BACKDROPS
  /** The vertical middle of the look on the canvas */
  y: number
  scale?: number
  /** The left edge. Undefined centres the look. */
  x?: number
  /** The size of the product, for a look that frames it */
  around?: [w: number, h: number]
  colours?: [k1: string, k2: string]
  words?: DesignWords
}

export const SHOP_WORDS: DesignWords = {
  shop: 'Fern & Ember',
  site: 'fernandember.com',
  line: 'Fluted vase',
  offer: '25% off',
  sentence: '25% off for slow mornings',
  hook: 'POV: nobody needs you yet',
  code: 'SLOW25',
  dates: 'Nov 28 to Dec 1',
  price: '$48',
  was: '$64',
  event: 'The winter sale',
  extra: 'free gift wrap',
}

/** Every look as a shop would use it: on a picture that suits it, clear of the product. */
export const SHOWN_LOOKS: ShownLook[] = [
  { item: 'diecut', on: 'mug', y: 160 },
  { item: 'stamp', on: 'vase', y: 500, x: 150 },
  { item: 'puffy', on: 'teapot', y: 148, scale: 0.9 },
  { item: 'ransom', on: 'mug', y: 150 },
  { item: 'holo', on: 'vase', y: 140, x: 138 },
  { item: 'countdown', on: 'candle', y: 90 },
  { item: 'poll.poll', on: 'mug', y: 150 },
  { item: 'poll.link', on: 'fig', y: 130 },
  { item: 'poll.men', on: 'fig', y: 130 },
  { item: 'stomp.blk', on: 'teapot', y: 150, scale: 0.85 },
  { item: 'stomp.shop', on: 'teapot', y: 140 },
  { item: 'captions', on: 'candle', y: 100 },
  { item: 'blurin.blk', on: 'lamp', y: 98, scale: 0.9 },
  { item: 'blurin.sm', on: 'lamp', y: 110 },
  { item: 'vlog.tt', on: 'fig', y: 110, colours: ['#1f3f2b', '#dd5226'] },
  { item: 'vlog.end', on: 'fig', y: 110, colours: ['#1f3f2b', '#dd5226'] },
  { item: 'label.lb', on: 'lamp', y: 90, x: 26 },
  { item: 'label.ln', on: 'lamp', y: 90, x: 26 },
  { item: 'bigword', on: 'vase', y: 96, colours: ['#7c2d0b', '#7c2d0b'] },
  { item: 'notif.bn', on: 'fig', y: 90 },
  { item: 'notif.al', on: 'mug', y: 170 },
  { item: 'windows.cl', on: 'vase', y: 480 },
  { item: 'windows.fr', on: 'mug', y: 380, around: [290, 340] },
  { item: 'windows.ord', on: 'vase', y: 130 },
  { item: 'glass.bar', on: 'candle', y: 566 },
  { item: 'glass.cc', on: 'lamp', y: 550 },
  { item: 'marker', on: 'fig', y: 440, around: [150, 200] },
  { item: 'tiktok', on: 'teapot', y: 110, words: { hook: '25% off the shelf you keep eyeing' } },
  { item: 'sparkle.ar', on: 'lamp', y: 290, around: [230, 200] },
  { item: 'sparkle.ln', on: 'lamp', y: 100 },
  { item: 'frost', on: 'vase', y: 0 },
  { item: 'stack', on: 'teapot', y: 0 },
  { item: 'stack.lab', on: 'candle', y: 100 },
  { item: 'echo', on: 'mug', y: 130, colours: ['#4b1c12', '#e2542c'] },
  { item: 'typewriter', on: 'mug', y: 110, x: 36, colours: ['#26352b', '#d4552d'] },
  { item: 'strong', on: 'teapot', y: 130, x: 26 },
  {
    item: 'curve',
    on: 'vase',
    y: 110,
    colours: ['#8d2f3c', '#8d2f3c'],
    words: { offer: '25% off today', sentence: '25% off today for soft hands' },
  },
  {
    item: 'background',
    on: 'mug',
    y: 130,
    words: { sentence: '25% off every mug, every weekday' },
  },
  { item: 'band.sale', on: 'candle', y: 320 },
  { item: 'band.outline', on: 'lamp', y: 320 },
  { item: 'band.yellow', on: 'teapot', y: 130 },
  { item: 'band.red', on: 'vase', y: 120 },
  { item: 'band.black', on: 'mug', y: 120 },
  { item: 'band.cross', on: 'fig', y: 140 },
  { item: 'band.top', on: 'lamp', y: 20 },
  { item: 'band.bottom', on: 'candle', y: 620 },
]
