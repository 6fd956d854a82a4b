import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import type { MockAd, MockAdNumbers } from '../shop/ads.ts'
import { sinceDay } from '../shop/dates.ts'
import { type MockAccount, useCampaignsStore } from './campaigns-store.ts'

/** Returns the next number for a kind of record, to build a unique id. */
export function nextNumber(kind: keyof MockAccount['counters']) {
  const { counters } = useCampaignsStore.getState()
  const number = counters[kind] + 1
  useCampaignsStore.setState({ counters: { ...counters, [kind]: number } })
  return number
}

/** An id in the format that Meta uses. */
export const newMetaId = (tail: string) => `1202536${String(Date.now()).slice(-8)}${tail}`

export const today = () => sinceDay(mockNow())

const NEW_AD_NUMBERS: MockAdNumbers = {
  spend: 0,
  orders: 0,
  sales: 0,
  mOrders: 0,
  mValue: 0,
  carts: 0,
  reach: 0,
  impr: 0,
  clicks: 0,
  freq: 0,
}

/** A new ad that starts today. */
export const newAd = (ad: Omit<MockAd, keyof MockAdNumbers | 'cta' | 'since' | 'sinceIso'>) => ({
  cta: 'Shop now',
  ...ad,
  ...today(),
  ...NEW_AD_NUMBERS,
  madeAt: new Date().toISOString(),
})

/**
 * Turns `takeBack` into an undo operation. It must change only what it reverts, because the account
 * may have changed in other ways since.
 */
export const undoWith = (takeBack: () => void) => async (): Promise<ActionResult> => {
  takeBack()
  return { ok: true, message: OPERATIONS_COPY.undone }
}
