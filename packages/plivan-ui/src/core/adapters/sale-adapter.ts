import { z } from 'zod'
import { getStateStore } from '../slots/server-state.ts'
import type { StateSlot } from '../slots/state-slot.ts'
import { registerAdapter } from './registry.ts'

const SALE_STATE_KEY = 'sale'

export interface Sale {
  active: boolean
  /** The discount code, the percentage and the announcement. */
  code: string
  pct: number
  text: string
}

export const NO_SALE: Sale = { active: false, code: '', pct: 0, text: '' }

const StoredSchema = z.object({
  sale: z.object({ code: z.string(), pct: z.number(), text: z.string() }),
})

export function saleOf(value: unknown): Sale {
  const stored = StoredSchema.safeParse(value)
  return stored.success ? { active: true, ...stored.data.sale } : NO_SALE
}

const snapshotOf = ({ value, status, error }: StateSlot) => {
  const sale = saleOf(value)
  return { sale, saved: sale.active, status, error }
}

/** The shop's discount, shared by the organisation's members. */
export function createRealSaleAdapter(store = getStateStore()) {
  let last: { slot: StateSlot; snapshot: ReturnType<typeof snapshotOf> } | undefined

  function getSnapshot() {
    const slot = store.slot('org', SALE_STATE_KEY)
    if (last?.slot !== slot) last = { slot, snapshot: snapshotOf(slot) }
    return last.snapshot
  }

  return {
    getSnapshot,
    subscribe: store.subscribe,
    /** Also reads a known discount again, which may have been replaced on another computer. */
    async load() {
      await store.load('org', SALE_STATE_KEY, true)
      return getSnapshot()
    },
    reset() {
      last = undefined
    },
    /** Saves a discount. `ok` is false if the server did not accept it. */
    async createDiscount(code: string, pct: number, text: string) {
      try {
        await store.set('org', SALE_STATE_KEY, { sale: { code, pct, text } })
        return { ok: true }
      } catch {
        return { ok: false }
      }
    },
  }
}

/** The sample shop's adapter has nothing to reset. */
export type SaleAdapter = Omit<ReturnType<typeof createRealSaleAdapter>, 'reset'>

declare module './registry.ts' {
  interface Adapters {
    sale: SaleAdapter
  }
}
registerAdapter('sale', () => createRealSaleAdapter())
