import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

const EMPTY_AD_COPY_CONFIG: AdCopyConfig = {
  offer: '',
  hookMax: Infinity,
  headlineMax: Infinity,
  descriptionMax: Infinity,
  banned: [],
  vocabulary: [],
  brands: [],
}

export type AdBrand = AdCopyConfig['brands'][number]

/** The organisation's rules for ad copy. Until the server has answered, nothing is forbidden. */
const useAdCopyStore = create<ReadState & { config: AdCopyConfig }>(() => ({
  ...UNREAD,
  config: EMPTY_AD_COPY_CONFIG,
}))

const { load, refresh } = createStoreRead(useAdCopyStore, async (signal) => ({
  config: await api.creative.adCopy(signal),
}))

/** Never rejects. If the read fails, returns the last known config. */
export async function loadAdCopy() {
  await load()
  return useAdCopyStore.getState().config
}

export function useAdCopyConfig() {
  useEffect(() => void refresh(), [])
  return useAdCopyStore(({ config }) => config)
}
