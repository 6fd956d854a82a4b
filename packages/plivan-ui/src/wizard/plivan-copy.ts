import { num } from '../lib/figures.ts'
import { plural } from '../lib/words.ts'
import { creativeCopy, creativeWords, joinAnd } from './creative-copy.ts'
import type { CreativeKind } from './plan/draft.ts'

/** All texts of the wizard's page, except those that also appear in requests. */
export const PLIVAN_COPY = {
  title: 'Plan your next ads',
  sub: 'Pick a product and change what you like. The rest is already set.',

  product: {
    label: 'Product',
    added: 'Just added',
    addedBefore: 'New',
    all: (count: number) => `All ${num(count)}`,
    add: 'Add new',
    loading: 'Reading your products',
    loadFailed: 'Couldn’t load your products',
    retry: 'Try again',
    addedMessage: (name: string) => `${name} is in your shop, and on this plan.`,
    gone: 'This product is not in your shop any more. Choose another one.',
    dropped: (name: string) => `${name} is not in your shop any more, so it has left the plan.`,
  },
  allProducts: {
    title: 'All products',
    sub: 'Choose the one that the ads are for.',
    search: 'Find a product',
    notFound: (search: string) => `No product is named “${search}”.`,
    others: 'Without a category',
    add: 'Add a product',
    cancel: 'Cancel',
    close: 'Close',
  },
  noCatalogue: {
    title: 'This account has no product list yet',
    text: 'Describe the ads that you want in a chat instead.',
    chat: 'Start a chat',
  },

  steps: {
    kind: 'What to make',
    types: 'Types',
    theme: 'Theme',
    lengthAndLayout: 'Length and layout',
    layout: 'Layout',
    script: 'Scripts',
    text: 'Words on the picture',
    notes: 'Notes',
    notesOptional: 'if you like',
    notesMeta: 'Sent along as written',
    summary: 'Your plan',
  },

  kind: { choose: 'Choose', fewer: 'Fewer', more: 'More' },

  types: {
    aiPickTitle: 'The service picks the type',
    meta: (chosen: number, count: number) => `${chosen} of ${count}`,
    industry: 'What it is sold as',
    noIndustry: 'Any kind of shop',
    soon: 'Soon',
    own: 'Your own type',
    remove: 'Remove',
    other: 'Something else',
    write: 'Your own type',
    placeholder: 'A gift for a friend',
    writeOwn: 'Write your own type',
  },

  theme: {
    optional: 'Optional',
    noneChip: 'No theme',
    other: 'Your own',
    write: 'Your own theme',
    placeholder: 'Summer sale',
    remove: 'Remove this theme',
    frames: 'sets the scene',
    orderBy: (day: string) => `order by ${day}`,
    none: 'The ads run at any time of the year.',
  },

  length: {
    length: 'Length',
    layout: 'Layout',
    quality: 'Quality',
    qualityHint: { '720p': 'light', '1080p': 'sharp' },
    why: (kind: CreativeKind, costPerOrder: string, orders: number) =>
      `${kind === 'video' ? 'Videos' : 'Pictures'} cost ${costPerOrder} a purchase (${plural(orders, 'purchase')})`,
  },

  text: {
    none: 'No words',
    noneDesc: 'The picture says it',
    name: 'Its name',
    price: 'Its price',
    noPrice: 'It has no price yet',
    sale: 'Your sale',
    noSale: 'No sale is saved',
    custom: 'Your own',
    customDesc: 'A few words',
    customLabel: 'The words on the picture',
    customPlaceholder: 'Back in stock',
    quoted: (words: string) => `“${words}”`,
  },

  notes: {
    placeholder: 'In warm light, a bit closer',
    placeholderVideo: 'Darker, slower, without music',
    lookSound: 'Name a mood, such as calm or bright, and the music follows it.',
  },

  script: {
    noProduct: 'Choose a product first.',
    tooMany: 'Scripts are written for 8 videos at most. Take one away.',
    lines: { hook: 'Opening', body: 'Middle', cta: 'Last line' },
    noOpening: 'Not written yet',
    edited: 'Edited',
    slow: 'This takes longer than usual.',
    stop: 'Stop writing',
    aiPick: creativeCopy.aiPick.label,
    redraft: 'Write this one again',
    seconds: (seconds: number, max: number) => `${seconds} of ${max} s`,
    tooLong: (seconds: number, over: number) => `${seconds} s, ${over} too long`,
    allFit: (written: number, length: string) => `${written} written · all fit ${length}`,
    someMissing: (written: number, count: number) => `${written} of ${count} written`,
    someLong: (long: number) => `${plural(long, 'script')} too long`,
    writtenFrom: (parts: readonly string[]) => `Written from ${joinAnd(parts)}`,
    sources: {
      photo: 'your photo',
      page: 'the product’s page',
      facts: 'what you say about it',
      name: 'its name',
    },
    steps: {
      read: (product: string) => `Reading about ${product}`,
      write: (count: number) => `Writing ${plural(count, 'opening')}`,
      time: (length: string) => `Timing them to ${length}`,
    },
  },

  summary: {
    label: 'Your plan',
    noProduct: 'Choose a product, and the plan is ready to go.',
    chipTitle: 'Layout, length and quality',
    writeFirst: 'Write the scripts first',
    writingScripts: 'Writing the scripts',
    creating: 'Starting',
    retry: 'Try again',
    noPhoto: 'There is no photo of it yet, so the ads cannot show it. Add one in Settings first.',
    noName: 'It has no name yet, so the videos call it “Made for you”. Name it in Settings first.',
    notStarted: (product: string, reason: string) =>
      `The ads for ${product} were not started. ${reason}`,
    mayHaveStarted: (product: string) =>
      `No answer came about the ads for ${product}. Look at your chats before you make them again.`,
    next: {
      scripts: 'Scripts',
      scriptsOpen: 'Free, and every line is yours to change',
      scriptsDone: 'Written for this plan',
      frames: 'Key frames',
      framesText: 'You approve them before filming',
      pictures: 'You approve them when they are made',
      made: creativeWords,
      library: 'They come to your Library',
    },
  },
}
