import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import { CLUB_PAGE, SHOP_PAGE } from '../account/meta-world.ts'
import { SHOP_SITE } from '../account/shop-media.ts'

const SHOP_HOST = new URL(SHOP_SITE).hostname

/** The rules that apply to the ads of every shop. */
const COMMON: AdCopyConfig = {
  offer: '',
  hookMax: 125,
  headlineMax: 40,
  descriptionMax: 30,
  banned: [],
  vocabulary: [],
  brands: [],
}

/** The rules for all ads of Fern & Ember, regardless of the brand. */
const HOUSE = {
  ...COMMON,
  banned: [{ label: 'other makers', terms: ['mass-produced', 'factory'] }],
  vocabulary: [
    { product: ['candle'], never: ['scented wax'], note: 'Say candle, not scented wax.' },
    { product: ['lamp'], never: ['bulb'], note: 'We sell the lamp, not the bulb.' },
  ],
}

const BRANDS: AdCopyConfig['brands'] = [
  {
    key: 'fern-and-ember',
    name: 'Fern & Ember',
    domains: [SHOP_HOST],
    allowedLinkDomains: [],
    pageIds: [SHOP_PAGE.id],
    defaultLink: `${SHOP_SITE}/`,
    emoji: [],
    noExclamation: true,
    lowercase: false,
    banned: ['cheap'],
  },
  {
    key: 'quiet-rooms-club',
    name: 'Quiet Rooms Club',
    domains: ['quietrooms.example'],
    allowedLinkDomains: [SHOP_HOST],
    pageIds: [CLUB_PAGE.id],
    defaultLink: 'https://quietrooms.example/',
    emoji: null,
    noExclamation: false,
    lowercase: true,
    banned: [],
  },
]

/** Returns the rules for ads. The service knows the style of each brand only for Fern & Ember. */
export const copyRules = (shopSites: string[]): AdCopyConfig =>
  shopSites.includes(SHOP_HOST) ? { ...HOUSE, brands: BRANDS } : COMMON
