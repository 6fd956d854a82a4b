import type { Brand, CreateBrand, UpdateBrand } from '@plivan/contract/records/brand.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** How often the list is read again while a website is being read. */
export const BRANDS_POLL_MS = 1500

interface BrandsData {
  status: 'idle' | 'loading' | 'ready' | 'error'
  brands: readonly Brand[]
}

interface BrandsState extends BrandsData {
  /** `force` reads again what is held; `quiet` keeps the shown state meanwhile. */
  load: (options?: { force?: boolean; quiet?: boolean }) => Promise<void>
  add: (brand: CreateBrand) => Promise<Brand>
  update: (id: string, changes: UpdateBrand) => Promise<Brand>
  remove: (id: string) => Promise<void>
}

const EMPTY: BrandsData = { status: 'idle', brands: [] }

/** Raised by every change, which an answer that was asked for earlier does not know of. */
let changes = 0

export const useBrandsStore = create<BrandsState>()((set, get) => ({
  ...EMPTY,

  async load({ force = false, quiet = false } = {}) {
    if (get().status === 'ready' && !force) return
    const asked = changes
    if (!quiet) set({ status: 'loading' })
    try {
      const { brands } = await api.brands.list()
      if (asked === changes) set({ status: 'ready', brands })
      else await get().load({ force: true, quiet: true })
    } catch (error) {
      if (asked === changes && !quiet) set({ status: 'error' })
      throw error
    }
  },

  async add(body) {
    const brand = await api.brands.create(body)
    change((brands) => [...brands, brand])
    return brand
  },

  async update(id, body) {
    const brand = await api.brands.update(id, body)
    change((brands) => brands.map((held) => (held.id === id ? brand : held)))
    return brand
  },

  async remove(id) {
    await api.brands.remove(id)
    change((brands) => brands.filter((held) => held.id !== id))
  },
}))

function change(next: (brands: readonly Brand[]) => readonly Brand[]) {
  changes += 1
  useBrandsStore.setState(({ brands }) => ({ brands: next(brands) }))
}

export const isBrandRead = ({ analysisStatus }: Brand) =>
  analysisStatus === 'ready' || analysisStatus === 'failed'

export const brandsReading = (brands: readonly Brand[]) => !brands.every(isBrandRead)

export function resetBrands() {
  changes += 1
  useBrandsStore.setState(EMPTY)
}
onSignOut(resetBrands)
