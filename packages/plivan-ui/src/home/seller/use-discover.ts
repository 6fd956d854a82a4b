import { api } from '../../core/api/api.ts'
import { HOME_COPY } from '../home-copy.ts'
import { useDiscoverRead } from './discover-read.ts'
import { wallAdsOf } from './wall/wall-ads.ts'

const readTrends = async (signal: AbortSignal) => ({
  items: (await api.home.trends(signal)).trends,
})
const readInspiration = async (signal: AbortSignal) => ({
  items: wallAdsOf((await api.home.inspiration(signal)).ads),
})

export const useHomeTrends = () => useDiscoverRead(readTrends, HOME_COPY.trends.loadFallback)
export const useInspiration = () => useDiscoverRead(readInspiration, HOME_COPY.wall.loadFallback)
