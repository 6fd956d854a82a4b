import { BAND } from '../engine/tables.ts'
import type { LayerKind } from './layer.ts'

export const CATALOGUE_GROUPS = [
  { id: 'offers', name: 'Offers' },
  { id: 'headlines', name: 'Headlines' },
  { id: 'price-and-time', name: 'Price and time' },
  { id: 'bands', name: 'Bands' },
  { id: 'product', name: 'Around the product' },
  { id: 'end-cards', name: 'End cards' },
] as const

export type CatalogueGroupId = (typeof CATALOGUE_GROUPS)[number]['id']

/** A default colour of a look, and what it colours. */
interface LookColour {
  hex: string
  name: string
}

export interface CatalogueEntry {
  /** The `item` of a layer with this look. */
  id: string
  name: string
  group: CatalogueGroupId
  kind: LayerKind
  k1: LookColour
  k2: LookColour
  /** Both colours for use on a light picture. Only looks without their own background have them. */
  onLight?: [k1: string, k2: string]
  /** Describes the look in a few words. */
  source: string
}

type Row = [
  id: string,
  name: string,
  first: [hex: string, name: string],
  second: [hex: string, name: string],
  source: string,
]

/** The default colours are readable on a dark picture. */
const CREAM = '#fff4e0'
const WHITE = '#ffffff'

// oxfmt-ignore
const ROWS: Record<CatalogueGroupId, Row[]> = {
  offers: [
    ['diecut', 'Sticker', ['#ff5a36', 'Sticker'], ['#fff6e6', 'Words'], 'A sticker slapped on the video'],
    ['stamp', 'Stamp', ['#17130f', 'Stamp'], ['#ffd44d', 'Words'], 'A round stamp with a turning rim'],
    ['puffy', 'Balloon', ['#ff9db8', 'Letters'], ['#e9446f', 'Outline'], 'Letters blown up like balloons'],
    ['ransom', 'Cut-outs', ['#fff8ea', 'Paper'], ['#1c1714', 'Ink'], 'Letters cut from magazines'],
    ['stomp.blk', 'Stomp', ['#ffc93c', 'First line'], [CREAM, 'Other lines'], 'Lines that drop in hard'],
    ['holo', 'Price tag', ['#22193a', 'Words'], ['#c7eeff', 'Foil'], 'A shiny tag on a string'],
    ['echo', 'Echo', [CREAM, 'Words'], ['#e2542c', 'Echo'], 'Words with three copies below'],
    ['curve', 'Arc', [CREAM, 'Words'], [CREAM, 'Small line'], 'Written in an arc, like a shop sign'],
    ['strong', 'Stacked boxes', ['#ffcf3f', 'First box'], ['#1b1309', 'Second box'], 'Boxes stacked on each other'],
    ['stack.lab', 'Label', ['#e8431f', 'Label'], ['#ffe9cf', 'Words'], 'A small label, set at an angle'],
  ],
  headlines: [
    ['captions', 'Word by word', ['#ffb13d', 'Spoken word'], [WHITE, 'Words'], 'One word after another'],
    ['blurin.blk', 'Soft focus', ['#fff1da', 'Words'], ['#f3bd75', 'Small lines'], 'Letters that come into focus'],
    ['blurin.sm', 'Soft focus, small', ['#fff1da', 'Words'], ['#f3bd75', 'Small lines'], 'Letters that come into focus'],
    ['vlog.tt', 'Diary', [CREAM, 'Title'], ['#ffb996', 'Handwriting'], 'A typed title with a note by hand'],
    ['label.lb', 'Gallery label', ['#fff4e4', 'Words'], ['#fff4e4', 'Small line'], 'Quiet, like a label beside a picture'],
    ['label.ln', 'Gallery line', ['#fff4e4', 'Words'], ['#fff4e4', 'Small line'], 'One quiet line'],
    ['bigword', 'Big word', [CREAM, 'Words'], [CREAM, 'Small line'], 'One word as wide as the video'],
    ['tiktok', 'Highlighter', ['#ffe07a', 'Marker'], [WHITE, 'Words'], 'The offer, marked with a highlighter'],
    ['sparkle.ln', 'Neon', ['#fff3d8', 'Tube'], ['#ff8428', 'Glow'], 'A neon sign that flickers on'],
    ['typewriter', 'Typewriter', [CREAM, 'Words'], ['#ff7a4d', 'Cursor'], 'Typed letter by letter'],
    ['background', 'Text on paper', ['#fffaf0', 'Paper'], ['#17483f', 'Words'], 'Each line on its own strip of paper'],
    ['glass.bar', 'Glass bar', [WHITE, 'Words'], ['#1d3a29', 'Icon'], 'A bar of frosted glass'],
    ['poll.poll', 'Poll', ['#bfd6a4', 'Bars'], ['#1f241d', 'Words'], 'A question with two answers'],
    ['poll.link', 'Link', [WHITE, 'Sticker'], ['#0095f6', 'Words'], 'Your website as a link sticker'],
    ['poll.men', 'Mention', [WHITE, 'Sticker'], ['#d8321f', 'Words'], 'Your shop’s name as a mention'],
    ['windows.cl', 'Old desktop', ['#fff9ec', 'Windows'], ['#ef8a2f', 'Title bar'], 'Windows of an old computer'],
  ],
  'price-and-time': [
    ['countdown', 'Countdown', ['#c62a23', 'Digits'], ['#fff8ec', 'Card'], 'A clock that runs down'],
    ['notif.bn', 'Notification', ['#faf7fc', 'Banner'], ['#264d38', 'Icon'], 'A message on a phone'],
    ['notif.al', 'Alert', ['#faf7fc', 'Alert'], ['#264d38', 'Button'], 'A question on a phone'],
    ['windows.ord', 'Order window', ['#fff9ec', 'Window'], ['#ef8a2f', 'Title bar'], 'A window with your price'],
    ['glass.cc', 'Code bar', [WHITE, 'Words'], ['#1d3a29', 'Button words'], 'Your code on frosted glass'],
  ],
  bands: [
    ['band.sale', 'Sale band', ['#ffcf3f', 'Band'], ['#2b0f0a', 'Words'], 'A moving band over a darker video'],
    ['band.outline', 'Outlined band', [WHITE, 'Outline'], [WHITE, 'Other lines'], 'Moving letters without a filling'],
    ['band.yellow', 'Tilted band', ['#ffd94f', 'Band'], ['#1c1714', 'Words'], 'A moving band, slightly tilted'],
    ['band.red', 'Red band', ['#d8321f', 'Band'], ['#ffe9cf', 'Words'], 'A loud moving band'],
    ['band.black', 'Black band', ['#0d0c0b', 'Band'], [WHITE, 'Words'], 'A plain moving band'],
    ['band.cross', 'Crossed bands', ['#ffd94f', 'Upper band'], ['#0d0c0b', 'Lower band'], 'Two bands, like a barrier'],
    ['band.top', 'Top band', ['#fff4e0', 'Band'], ['#7c2d0b', 'Words'], 'A thin band for the upper edge'],
    ['band.bottom', 'Bottom band', ['#2e5e41', 'Band'], ['#fff4e0', 'Words'], 'A thin band for the lower edge'],
  ],
  product: [
    ['marker', 'Marker ring', ['#fffdf2', 'Marker'], ['#fffdf2', 'Words'], 'A ring drawn by hand'],
    ['sparkle.ar', 'Twinkling stars', ['#fff6dc', 'Stars'], ['#ff8428', 'Glow'], 'Stars around the product'],
    ['windows.fr', 'Picture window', ['#fff9ec', 'Window'], ['#ef8a2f', 'Title bar'], 'The product in an old window'],
  ],
  'end-cards': [
    ['frost', 'Frosted end card', ['#2b2619', 'Words'], ['#fffcf4', 'Veil'], 'The video fades behind frosted glass'],
    ['stack', 'Wall of words', ['#e8431f', 'Wall'], ['#ffe9cf', 'Words'], 'Rows of words that fill the video'],
    ['stomp.shop', 'Shop call', ['#ffc93c', 'Second word'], [CREAM, 'First word'], 'Two words that drop in hard'],
    ['vlog.end', 'Diary ending', [CREAM, 'Title'], ['#ffb996', 'Handwriting'], 'A typed title with a note by hand'],
  ],
}

/** Letters without a background need other colours on a light picture. */
const ON_LIGHT: Record<string, [k1: string, k2: string] | undefined> = {
  'stomp.blk': ['#c92a14', '#2a1510'],
  'stomp.shop': ['#c92a14', '#2a1510'],
  echo: ['#4b1c12', '#e2542c'],
  curve: ['#8d2f3c', '#8d2f3c'],
  captions: ['#ffb13d', '#2a1510'],
  'blurin.blk': ['#4a2413', '#8f3f14'],
  'blurin.sm': ['#4a2413', '#8f3f14'],
  'vlog.tt': ['#1f3f2b', '#a83208'],
  'vlog.end': ['#1f3f2b', '#a83208'],
  'label.lb': ['#33241a', '#33241a'],
  'label.ln': ['#33241a', '#33241a'],
  bigword: ['#7c2d0b', '#7c2d0b'],
  tiktok: ['#ffe07a', '#2a1510'],
  'sparkle.ln': ['#a82a04', '#ffd9b8'],
  'sparkle.ar': ['#b8290a', '#fff6dc'],
  typewriter: ['#26352b', '#d4552d'],
  'glass.bar': ['#1d3a29', '#ffffff'],
  'glass.cc': ['#1d3a29', '#ffffff'],
  marker: ['#b8291a', '#b8291a'],
}

/** The kind of each look that is not a `piece`. */
const KINDS: Record<string, LayerKind | undefined> = {
  marker: 'box',
  'sparkle.ar': 'box',
  'windows.fr': 'box',
  frost: 'full',
  stack: 'full',
}

const entryOf = (
  group: CatalogueGroupId,
  [id, name, [hex1, name1], [hex2, name2], source]: Row,
): CatalogueEntry => ({
  id,
  name,
  group,
  kind: KINDS[id] ?? 'piece',
  k1: { hex: hex1, name: name1 },
  k2: { hex: hex2, name: name2 },
  ...(ON_LIGHT[id] && { onLight: ON_LIGHT[id] }),
  source,
})

/** Every look that can be put on a video, in display order. */
export const CATALOGUE = CATALOGUE_GROUPS.flatMap(({ id }) =>
  ROWS[id].map((row) => entryOf(id, row)),
)

const byId = new Map(CATALOGUE.map((entry) => [entry.id, entry]))

export const catalogueEntry = (itemId: string) => byId.get(itemId)

const BAND_PREFIX = 'band.'

export const isBandItem = (itemId: string) => itemId.startsWith(BAND_PREFIX)

/** How much a band darkens the video by default. */
export const bandDimOf = (itemId: string) => BAND.DIM[itemId.slice(BAND_PREFIX.length)] ?? 0
