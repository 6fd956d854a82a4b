import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { HOME_COPY } from '../home-copy.ts'
import { useDiscoverRead } from './discover-read.ts'
import { wallAdsOf } from './wall/wall-ads.ts'

const trends = queryOptions({
  queryKey: ['trends'],
  queryFn: async ({ signal }) => (await api.home.trends(signal)).trends,
})
const inspiration = queryOptions({
  queryKey: ['inspiration'],
  queryFn: async ({ signal }) => wallAdsOf((await api.home.inspiration(signal)).ads),
})

export const useHomeTrends = () => useDiscoverRead(trends, HOME_COPY.trends.loadFallback)
export const useInspiration = () => useDiscoverRead(inspiration, HOME_COPY.wall.loadFallback)
