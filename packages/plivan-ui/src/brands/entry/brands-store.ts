import type { Brand, CreateBrand, UpdateBrand } from '@plivan/contract/records/brand.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

/** How often the list is read again while a website is being read. */
export const BRANDS_POLL_MS = 1500

interface BrandsState extends ReadState {
  brands: readonly Brand[]
  /** `force` reloads a list that is already loaded. */
  load: (options?: { force?: boolean }) => Promise<void>
  add: (brand: CreateBrand) => Promise<Brand>
  update: (id: string, changes: UpdateBrand) => Promise<Brand>
  remove: (id: string) => Promise<void>
  /** Makes the server read the website again, which takes a few seconds. */
  readAgain: (id: string) => Promise<void>
  reset: () => void
}

export const useBrandsStore = create<BrandsState>()((_set, get, store) => {
  const { load, refresh, change, reset } = createStoreRead(store, () => api.brands.list())
  const replace = (brand: Brand) =>
    change(({ brands }) => ({
      brands: brands.map((held) => (held.id === brand.id ? brand : held)),
    }))

  return {
    ...UNREAD,
    brands: [],
    load,
    reset,

    async add(body) {
      const known = new Set(get().brands.map(({ id }) => id))
      const brand = await api.brands.create(body, known)
      change(({ brands }) => ({ brands: [...brands.filter(({ id }) => id !== brand.id), brand] }))
      return brand
    },

    async update(id, body) {
      const brand = await api.brands.update(id, body).catch((error: unknown) => {
        // A colleague has deleted the brand.
        if (isNotFound(error)) void refresh()
        throw error
      })
      replace(brand)
      return brand
    },

    readAgain: async (id) => replace(await api.brands.reanalyze(id)),

    async remove(id) {
      await api.brands.remove(id)
      change(({ brands }) => ({ brands: brands.filter((held) => held.id !== id) }))
    },
  }
})

export const { reset: resetBrands } = useBrandsStore.getState()

export const isBrandRead = ({ analysisStatus }: Brand) =>
  analysisStatus === 'ready' || analysisStatus === 'failed'

export const brandsReading = (brands: readonly Brand[]) => !brands.every(isBrandRead)
