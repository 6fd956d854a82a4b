import { META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import type { MetaAccountRow } from '@plivan/contract/records/meta-account.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { DATA_COPY } from '../data-copy.ts'
import { useAdsViewStore } from '../entry/view-state.ts'
import { ALL_CAMPAIGNS } from '../figures/filters.ts'

const COPY = DATA_COPY.filters

interface AdAccounts extends ReadState {
  accounts: readonly MetaAccountRow[]
  /** All accounts, one of them, or null for the connected one. Data and Home use this choice. */
  choice: string | null
}

/** The ad accounts that the shop's connection can read. */
export const useAdAccounts = create<AdAccounts>(() => ({ ...UNREAD, accounts: [], choice: null }))

const read = createStoreRead(useAdAccounts, async () => {
  const { accounts } = await api.meta.accounts()
  return { accounts, choice: choiceAmong(accounts, adAccountChoice()) }
})

/** Keeps the choice if that account still exists. */
function choiceAmong(accounts: readonly MetaAccountRow[], held: string | null) {
  if (held !== META_ALL_ACCOUNTS && accounts.some(({ account }) => account === held)) return held
  return accounts.length > 1 ? META_ALL_ACCOUNTS : null
}

/**
 * Resolves when the accounts are loaded or could not be read. Refreshes loaded accounts in the
 * background, because another Meta login may have different ones.
 */
export async function loadAdAccounts() {
  if (useAdAccounts.getState().status === 'ready') void read.refresh()
  else await read.load()
}

/** Figures are requested only after this is true, because they depend on the chosen account. */
export function adAccountsKnown() {
  const { status } = useAdAccounts.getState()
  return status === 'ready' || status === 'error'
}

export const adAccountChoice = () => useAdAccounts.getState().choice

/** The name of the account that was chosen. Undefined if the figures cover all accounts. */
export function chosenAccountName() {
  const { accounts, choice } = useAdAccounts.getState()
  const chosen = accounts.find(({ account }) => account === choice)
  return chosen && nameOf(chosen)
}

const nameOf = ({ name, accountId }: MetaAccountRow) =>
  name || COPY.unnamedAccount(accountId.slice(-4))

export const chooseAdAccount = (choice: string) => useAdAccounts.setState({ choice })

// Resets the campaign filter, because each campaign belongs to one account.
useAdAccounts.subscribe(({ choice }, before) => {
  if (choice !== before.choice) useAdsViewStore.getState().setCampaign(ALL_CAMPAIGNS)
})

/** Returns no options if there is nothing to choose. */
export function adAccountOptions(accounts: readonly MetaAccountRow[]) {
  if (accounts.length < 2) return []
  return [
    { id: META_ALL_ACCOUNTS, label: COPY.allAccounts(accounts.length) },
    ...accounts.map((row) => ({
      id: row.account,
      label: row.primary ? COPY.storedAccount(nameOf(row)) : nameOf(row),
    })),
  ]
}
