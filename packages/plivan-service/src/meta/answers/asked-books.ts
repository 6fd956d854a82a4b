import { isDeepStrictEqual } from 'node:util'
import { META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import { refuse } from '../../http/refuse.ts'
import type { Service } from '../../module.ts'
import { changesOf } from '../account/account-now.ts'
import { type AdAccount, findAdAccount } from '../account/meta-world.ts'
import { adAccountOf, type MetaLink, readableAccounts } from '../connection/meta-link.ts'
import { type AccountBooks, openBooks } from '../figures/account-books.ts'

/** How often the service asks Meta for new figures. */
const REFRESH_MS = 5 * 60_000

interface Asked {
  attribution: string
  campaign?: string | undefined
  account?: string | undefined
}

/** Returns the figures of the requested ad accounts, the main account first. */
export function askedBooks(
  { store, now }: Pick<Service, 'store' | 'now'>,
  link: MetaLink,
  { attribution, campaign, account }: Asked,
): [AccountBooks, ...AccountBooks[]] {
  const time = now()
  const [main, ...others] = askedAccounts(link, account)
  const open = (adAccount: AdAccount) =>
    openAgain({
      adAccount,
      changes: changesOf(store, adAccount),
      until: time - (time % REFRESH_MS),
      attribution,
      campaignId: campaign,
      rate: adAccount.dollars / main.dollars,
    })
  return [open(main), ...others.map(open)]
}

type BooksInput = Parameters<typeof openBooks>[0]

/**
 * Caches the figures that were requested last. They are slow to compute, and a page requests
 * several ranges of them.
 */
const newest: { input: BooksInput; books: AccountBooks }[] = []
/** Two ad accounts, each as chosen on the page, with all purchases, and with all campaigns. */
const NEWEST_MAX = 6

function openAgain(input: BooksInput) {
  const known = newest.find((each) => isDeepStrictEqual(each.input, input))
  if (known) return known.books
  const books = openBooks(input)
  newest.unshift({ input, books })
  newest.length = Math.min(newest.length, NEWEST_MAX)
  return books
}

/** Returns the requested ad accounts, the main one first. */
export function askedAccounts(
  link: MetaLink,
  account: string | undefined,
): [AdAccount, ...AdAccount[]] {
  const stored = adAccountOf(link)
  if (!account) return [stored]
  const readable = readableAccounts(link)
  if (account === META_ALL_ACCOUNTS)
    return [stored, ...readable.filter(({ id }) => id !== stored.id)]
  const asked = findAdAccount(readable, account)
  if (asked) return [asked]
  return refuse('VALIDATION', 'The connection cannot read this ad account.', { field: 'account' })
}
