import { CreditLedgerEntrySchema } from '@plivan/contract/records/credits.ts'
import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { num } from '../../lib/figures.ts'
import { buildMockLedger } from './mock-ledger.ts'

/** The credits that were spent and added in the sample shop, newest first. Kept until sign-out. */
const movedHere = createUserStorage('sampleCredits', z.array(CreditLedgerEntrySchema))

function put(title: string, amount: number) {
  const row = { id: crypto.randomUUID(), title, amount, at: new Date().toISOString() }
  movedHere.write([row, ...(movedHere.read() ?? [])])
}

/** The sample shop's credit history. There is no balance, so no spending is refused. */
export const creditsLedger = {
  rows: () => [...(movedHere.read() ?? []), ...buildMockLedger(mockNow())],

  spend(credits: number, what: string) {
    if (credits > 0) put(what || 'Generation', -credits)
  },

  add: (credits: number, what = '') => put(what || `Top-up · ${num(credits)} credits`, credits),

  topUp(pack: { credits: number }) {
    creditsLedger.add(pack.credits)
    return { ok: true, message: `${num(pack.credits)} credits added` } as const
  },
}
