import { plural, unitWord } from '../../lib/words.ts'

/** Where the products go live. */
const MARKETPLACE = 'market.zorvel.com'

interface PerProduct {
  images: number
  videos: number
}

/** "4 pictures and 2 videos"; empty when nothing is made. */
const adsWords = ({ images, videos }: PerProduct) =>
  [images > 0 && plural(images, 'picture'), videos > 0 && plural(videos, 'video')]
    .filter(Boolean)
    .join(' and ')

const live = `product that goes live on ${MARKETPLACE}`

/** Every text of the page that makes ads for new products. */
export const PRODUCT_ADS_COPY = {
  title: 'New products',
  sub(per: (PerProduct & { auto: boolean }) | null) {
    const ads = per && adsWords(per)
    if (!ads) return `Ads for every ${live}.`
    return `Every ${live} gets ${ads} ${per.auto ? 'by itself' : 'when you press Check for new products'}.`
  },
  check: 'Check for new products',
  checking: 'Checking…',
  loadFailed: 'Couldn’t load the new products',
  retry: 'Try again',
  stale: 'This list may be old. It could not be read again.',
  alreadyRunning: 'Already running',
  search: 'Find a product',
  loading: 'Loading the new products',
  more: 'Show more',
  empty: {
    title: 'No new products yet',
    text: `What goes live on ${MARKETPLACE} from now on shows up here, with its ads.`,
    tab: 'There are no products here now.',
    noMatch: (words: string) => `No product is named “${words}”.`,
    clearSearch: 'Clear search',
  },
  tabs: {
    label: 'Which products',
    all: 'All',
    progress: 'Being made',
    review: 'To review',
    known: 'Live before',
  },

  caption: 'New products and their ads',
  columns: {
    product: 'Product',
    state: 'State',
    images: 'Pictures',
    videos: 'Videos',
    followed: 'Ads we follow',
    actions: 'Actions',
  },
  none: '-',
  productLink: (title: string) => `Open the page of ${title}`,
  progress: (done: number, of: number) => `${done} of ${of}`,
  ours: 'yours',
  competitors: (count: number) => unitWord('other', count),
  live: { justNow: 'just now', since: (day: string) => `since ${day}` },
  byYou: 'started by you',
  states: {
    waiting: 'Waiting to start',
    making_images: 'Making pictures',
    images_review: 'Pictures to review',
    making_videos: 'Making videos',
    videos_review: 'Videos to review',
    done: 'Ads ready',
    failed: 'Stopped',
    hidden: 'Hidden',
    known: 'Live before',
  },
  unknownState: 'Being looked at',
  reasons: {
    images_review: 'The videos start after your yes',
    known: 'It was there before the first check',
    seenOnce: 'Seen once. Its ads start when the next check finds it again',
  },
  actions: {
    open: 'Open',
    review: 'Review',
    answer: 'Answer',
    retry: 'Try again',
    retrying: 'Starting…',
    make: 'Make ads',
    imageTicket: 'Pictures',
    videoTicket: 'Videos',
    of: (action: string, title: string) => `${action}: ${title}`,
    makeFailed: (why: string) => `The ads were not started. ${why}`,
  },
  make: {
    title: (title: string) => `Make ads for ${title}`,
    body: ({ images, videos }: PerProduct) =>
      images > 0 && videos > 0
        ? `${plural(images, 'picture')} first, then ${plural(videos, 'video')}. You review both.`
        : `${adsWords({ images, videos })}, for you to review.`,
    images: 'Pictures',
    videos: 'Videos',
    credits: 'Credits',
    free: 'Free',
    cancel: 'Cancel',
    confirm: (count: number) => `Make ${plural(count, 'ad')}`,
    confirming: 'Starting…',
  },
  strip: {
    noCheck: 'The marketplace was not checked yet',
    lastCheck: 'Last check',
    next: 'next in',
    catalog: (count: number) => `${unitWord('product', count)} on the marketplace`,
    free: 'These ads cost',
    freeStrong: 'no credits',
    autoOn: 'Checks by itself',
    autoOff: 'Checks when you ask',
  },
  notices: {
    label: 'About these ads',
    owner: {
      title: (problem: string) =>
        problem === 'plan_ended'
          ? 'New ads wait: the owner’s plan has ended'
          : 'New ads wait for the owner of this account',
      body: 'Ads that are being made go on. New products start once this is settled.',
    },
    catalog: {
      title: (since: string) => `The marketplace has not answered ${since}`,
      body: 'New products are found once it answers again.',
    },
    autoOff: {
      title: 'Nothing is checked by itself',
      body: 'New products are found when you press Check for new products.',
    },
    firstDay: {
      title: 'This is the start',
      body: (count: number) =>
        count === 1
          ? 'The product below was live before. What comes from now on gets its ads.'
          : `The ${count} products below were live before. What comes from now on gets its ads.`,
    },
  },
  checked: {
    catalog: 'The marketplace does not answer',
    catalogNext: 'Nothing was changed. Try again in a few minutes.',
    found: (count: number, names: string) =>
      count === 1 ? `New: ${names}` : `${count} new products: ${names}`,
    making: (count: number, ads: number) =>
      count === 1 ? `Its ${ads} ads are being made.` : `Their ${ads} ads are being made.`,
    queue: 'They are made one after the other.',
    alsoSeenOnce: (count: number) => `${count} more will start once the next check finds them too.`,
    notStarted: (count: number) =>
      count === 1 ? 'A new product waits for its ads' : `${count} new products wait for their ads`,
    notStartedHint: 'The page says why.',
    seenOnce: (names: string) => `Seen for the first time: ${names}`,
    seenOnceNext: (count: number) =>
      `${count === 1 ? 'Its' : 'Their'} ads start when the next check finds ${count === 1 ? 'it' : 'them'} again.`,
    hidden: (count: number) =>
      count === 1 ? 'A new product is hidden' : `${count} new products are hidden`,
    hiddenNext: (count: number) =>
      `${count === 1 ? 'It gets' : 'They get'} ads once the marketplace shows ${count === 1 ? 'it' : 'them'}.`,
    first: (count: number) => `The marketplace is read: ${plural(count, 'product')}`,
    firstNext: 'What goes live from now on gets its ads.',
    nothing: (ago: string | null) =>
      ago ? `Nothing new since the last check ${ago}` : 'Nothing new since the last check',
    off: 'This account has no ads for new products any more.',
    busy: 'A check is running already',
    busyNext: 'What it finds will show up here in a moment.',
    failed: 'The check did not work.',
  },
  names: (names: readonly string[], more: number) =>
    more > 0 ? `${names.join(', ')} and ${more} more` : joined(names),
}

const joined = (names: readonly string[]) =>
  [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(' and ')
