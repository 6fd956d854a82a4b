import { create } from 'zustand'
import { derive } from '../../core/adapters/derive.ts'
import type { Sale, SaleAdapter } from '../../core/adapters/sale-adapter.ts'

const mockSale: Sale = {
  active: true,
  code: 'LOVE15',
  pct: 15,
  text: '15% off pet portraits · code LOVE15',
}

export const useSaleStore = Object.assign(
  create<{ sale: Sale }>(() => ({ sale: mockSale })),
  { reset: () => useSaleStore.setState({ sale: mockSale }) },
)

export function createMockSaleAdapter(): SaleAdapter {
  const { getSnapshot, subscribe } = derive([useSaleStore], () => {
    const { sale } = useSaleStore.getState()
    return { sale, saved: sale !== mockSale, status: 'ready' as const, error: null }
  })
  return {
    getSnapshot,
    subscribe,
    load: async () => getSnapshot(),
    async createDiscount(code, pct, text) {
      useSaleStore.setState({ sale: { active: true, code, pct, text } })
      return { ok: true }
    },
  }
}
