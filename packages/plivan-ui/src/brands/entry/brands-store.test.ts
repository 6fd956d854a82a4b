import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { brandOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { resetBrands, useBrandsStore } from './brands-store.ts'

const brand = brandOf('new')

test('a brand added while the list is read does not vanish', async () => {
  const lists = [deferred<PlivanResponse>(), deferred<PlivanResponse>()]
  const waiting = [...lists]
  installServer((request) =>
    request.startsWith('GET') ? (waiting.shift()?.promise ?? answer({})) : answer(brand),
  )
  const loading = useBrandsStore.getState().load()
  await useBrandsStore.getState().add({ link: brand.link })
  lists[0]?.resolve(answer({ brands: [] }))
  lists[1]?.resolve(answer({ brands: [brand] }))
  await loading
  expect(useBrandsStore.getState()).toMatchObject({ status: 'ready', brands: [{ id: 'new' }] })

  resetBrands()
  expect(useBrandsStore.getState()).toMatchObject({ status: 'idle', brands: [] })
})
