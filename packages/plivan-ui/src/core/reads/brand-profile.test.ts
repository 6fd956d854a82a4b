import { expect, test } from 'vitest'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { emitServerBack } from '../transport/server-news.ts'
import { brandProfile } from './brand-profile.ts'
import { queryClient } from './query-client.ts'

const brand = () => usePlivan.getState().brand

test('all pages share what one of them reads about the brand', async () => {
  installServer(() => refusal(503, 'UPSTREAM_UNAVAILABLE'))
  await usePlivan.getState().loadBrand()
  expect(usePlivan.getState()).toMatchObject({ brand: null, brandLoaded: true })

  installServer(() => answer({ name: 'Fern' }))
  emitServerBack()
  await expect.poll(() => brand()?.name).toBe('Fern')

  queryClient.setQueryData(brandProfile.queryKey, { name: 'Fern', logoUrl: 'https://logo' })
  await expect.poll(() => brand()?.logoUrl).toBe('https://logo')
})
