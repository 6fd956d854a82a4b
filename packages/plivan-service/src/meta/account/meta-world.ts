/** What Fern & Ember owns at Meta, whether or not it is connected. */

export interface AdAccount {
  id: string
  name: string
  currency: string
  timeZone: string
  /** What one unit of the currency is worth in dollars, to add up accounts. */
  dollars: number
}

export const US_ACCOUNT: AdAccount = {
  id: '1189420063',
  name: 'Fern & Ember, US',
  currency: 'USD',
  // The account was opened on this machine, so its days are those of whoever tries it.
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

export const AD_ACCOUNTS = [US_ACCOUNT, EURO_ACCOUNT]

export const BUSINESS = { id: '5520117830', name: 'Fern & Ember' }

export const SHOP_PAGE = {
  id: '104418827730',
  name: 'Fern & Ember',
  instagramUserId: '17841402290',
  instagramUsername: 'fernandember',
}

export const PAGES = [
  SHOP_PAGE,
  { id: '104418829915', name: 'Quiet Rooms Club', instagramUserId: null, instagramUsername: null },
]

export const SHOP_PIXEL = { id: '660215587', name: 'Shop' }

/** The second one has never counted a purchase. */
export const PIXELS = [SHOP_PIXEL, { id: '660215902', name: 'Shop, test' }]

/** Accounts are named with and without "act_". */
export const findAdAccount = (id: string) =>
  AD_ACCOUNTS.find((account) => account.id === id.replace(/^act_/i, ''))
