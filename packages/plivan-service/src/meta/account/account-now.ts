import type { Store } from '../../store/store.ts'
import type { AdAccount } from './meta-world.ts'
import { playAccount } from './play-account.ts'

/** Returns all changes of an account, oldest first. */
export const changesOf = (store: Store, { id }: AdAccount) =>
  store
    .all('accountChanges')
    .filter(({ accountId }) => accountId === id)
    .sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))

/** Returns the account's current campaigns, ad sets and ads, without figures. */
export const accountNow = (store: Store, adAccount: AdAccount) =>
  playAccount(changesOf(store, adAccount), 0)

/** Returns the account's campaigns, ad sets and ads as they were at an earlier time. */
export const accountAt = (store: Store, adAccount: AdAccount, time: number) =>
  playAccount(
    changesOf(store, adAccount).filter(({ createdAt }) => Date.parse(createdAt) <= time),
    0,
  )
