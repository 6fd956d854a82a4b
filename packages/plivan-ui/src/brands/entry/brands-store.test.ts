import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { brandOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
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

test('a change whose answer gets lost is found again, and not made twice', async () => {
  let brands = [brandOf('old')]
  installServer((request) => {
    if (request.startsWith('GET')) return answer({ brands })
    brands = request.startsWith('POST') ? [...brands, brand] : []
    return refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  const { load, add, update, remove } = useBrandsStore.getState()
  const held = () => useBrandsStore.getState().brands.map(({ id }) => id)
  await load()
  expect(await add({ link: brand.link })).toMatchObject({ id: 'new' })
  expect(held()).toEqual(['old', 'new'])
  await remove('old')
  expect(held()).toEqual(['new'])
  await expect(update('new', { name: 'Newer' })).rejects.toThrow('Refused')
})
