import { createHash } from 'node:crypto'
import { unitsForADollar } from '@plivan/contract/dollar-worth.ts'

export interface AdAccount {
  id: string
  name: string
  currency: string
  timeZone: string
  /** The value of one unit of the currency in dollars, for totals over several accounts. */
  dollars: number
}

export const US_ACCOUNT: AdAccount = {
  id: '1189420063',
  name: 'Fern & Ember, US',
  currency: 'USD',
  // The time zone of this machine, so that the account's days match the operator's.
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  dollars: 1,
}

export const EURO_ACCOUNT: AdAccount = {
  id: '7730118254',
  name: 'Fern & Ember, Europe',
  currency: 'EUR',
  timeZone: 'Europe/Berlin',
  dollars: 1.1,
}

/** Countries that pay in euros, by the city in the name of their time zone. */
const EURO_COUNTRIES = new Map(
  'Vienna AT, Brussels BE, Sofia BG, Nicosia CY, Tallinn EE, Madrid ES, Canary ES, Helsinki FI, Paris FR, Athens GR, Zagreb HR, Dublin IE, Rome IT, Vilnius LT, Luxembourg LU, Riga LV, Malta MT, Amsterdam NL, Lisbon PT, Madeira PT, Ljubljana SI, Bratislava SK'
    .split(', ')
    .map((place) => [place.slice(0, -3), place.slice(-2)]),
)

/**
 * Returns the country where an account's ads are shown by default. Currencies other than the euro
 * begin with their country's code.
 */
export const countryOf = ({ currency, timeZone }: Pick<AdAccount, 'currency' | 'timeZone'>) =>
  currency === 'EUR'
    ? (EURO_COUNTRIES.get(timeZone.replace(/^.*\//, '')) ?? 'DE')
    : currency.slice(0, 2)

const BUSINESS = { id: '5520117830', name: 'Fern & Ember' }

export const SHOP_PAGE = {
  id: '104418827730',
  name: 'Fern & Ember',
  instagramUserId: '17841402290',
  instagramUsername: 'fernandember',
}

export const CLUB_PAGE = {
  id: '104418829915',
  name: 'Quiet Rooms Club',
  instagramUserId: null,
  instagramUsername: null,
}

const SHOP_PIXEL = { id: '660215587', name: 'Shop' }

/** The second pixel has never recorded a purchase. */
const PIXELS = [SHOP_PIXEL, { id: '660215902', name: 'Shop, test' }]

/** Everything that a business owns at Meta, whether or not it is connected. */
export interface MetaAssets {
  business: { id: string; name: string }
  /** The first account is the main one. */
  adAccounts: [AdAccount, ...AdAccount[]]
  pages: [MetaPage, ...MetaPage[]]
  pixels: { id: string; name: string }[]
  /** Whether the business has audiences. A new business has none. */
  hasAudiences: boolean
}

interface MetaPage {
  id: string
  name: string
  instagramUserId: string | null
  instagramUsername: string | null
}

export const SHOP_ASSETS: MetaAssets = {
  business: BUSINESS,
  adAccounts: [US_ACCOUNT, EURO_ACCOUNT],
  pages: [SHOP_PAGE, CLUB_PAGE],
  pixels: PIXELS,
  hasAudiences: true,
}

/** Converts dollars to another currency, approximately. */
export const worthOf = (dollars: number, currency: string) =>
  dollars * (unitsForADollar(currency) ?? 1)

interface Owner {
  organizationId: string
  name: string
  currency: string
}

/**
 * Returns the Meta assets of a shop other than the demo shop: one of each kind, all of them new and
 * named after the shop.
 */
export function newShopAssets({ organizationId, name, currency }: Owner): MetaAssets {
  const idOf = (what: string) =>
    BigInt(
      `0x${createHash('sha256').update(`${what} ${organizationId}`).digest('hex').slice(0, 12)}`,
    )
      .toString()
      .slice(0, 11)
      .replace(/^0/, '1')
  const handle = name.toLowerCase().replace(/[^a-z\d]+/g, '')
  const page = {
    id: idOf('page'),
    name,
    instagramUserId: handle ? idOf('instagram') : null,
    instagramUsername: handle || null,
  }
  const { timeZone } = US_ACCOUNT
  const dollars = 1 / worthOf(1, currency)
  return {
    business: { id: idOf('business'), name },
    adAccounts: [{ id: idOf('account'), name, currency, timeZone, dollars }],
    pages: [page],
    pixels: [{ id: idOf('pixel'), name: 'Shop' }],
    hasAudiences: false,
  }
}

/** Account ids may have the prefix "act_". */
export const findAdAccount = (accounts: readonly AdAccount[], id: string) =>
  accounts.find((account) => account.id === id.replace(/^act_/i, ''))
