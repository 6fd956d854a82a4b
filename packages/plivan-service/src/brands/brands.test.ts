import { BrandProfileSchema, BrandsSchema } from '@plivan/contract/records/brand.ts'
import { expect, test } from 'vitest'
import { demoId } from '../accounts/demo-accounts.ts'
import { openShopOf } from '../testing/open-shop.ts'
import { startTestService } from '../testing/test-service.ts'
import { houseOf } from './house.ts'

test('a website is read within seconds, unless its name asks for a failure', async () => {
  const service = await startTestService()
  const { get, post, control } = service
  // After a restart, the modules must resume their work.
  await control('start-again')
  const token = await service.signIn()
  const brands = async () =>
    BrandsSchema.parse(await (await get('/api/brands', token)).json()).brands
  const statuses = async () => (await brands()).map(({ analysisStatus }) => analysisStatus)

  await post('/api/brands', { link: 'https://lerværk.example' }, token)
  await post('/api/brands', { link: 'https://offline.example', name: 'Away' }, token)
  expect(await statuses()).toEqual(['pending', 'pending'])
  await control('time', { minutes: 1 })
  await expect.poll(statuses).toEqual(['ready', 'failed'])

  const [ware, away] = await brands()
  expect(ware).toMatchObject({ name: 'Lerværk', analysedLink: 'https://lerværk.example' })
  const picture = await get(new URL(ware?.logoUrl ?? '').pathname)
  expect(picture.headers.get('content-type')).toBe('image/svg+xml')
  expect(away).toMatchObject({ logoUrl: null, analysisError: expect.stringContaining('offline') })
})

test('two people who edit the brand profile at once keep each other’s changes', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const profile = async () =>
    BrandProfileSchema.parse(await (await service.get('/api/brand', token)).json())
  const { manageUrl } = await profile()
  const page = await (await fetch(manageUrl ?? '')).text()
  const opened = [...page.matchAll(/name="([^"]+)" value="([^"]*)"/g)].map(([, name, value]) => [
    name ?? '',
    value ?? '',
  ])
  const save = (typed: object) =>
    fetch(manageUrl ?? '', {
      method: 'POST',
      body: new URLSearchParams({ ...Object.fromEntries(opened), ...typed }),
    })
  await save({ tagline: 'Light for long evenings' })
  await save({ about: '' })
  expect(await profile()).toMatchObject({ tagline: 'Light for long evenings', about: '' })
})

test('a shop without a company name has the name and website of its newest brand', async () => {
  const { get, post, token } = await openShopOf('new@mail.example')
  await post('/api/brands', { name: 'Oak', link: 'https://oak.example' }, token)
  const link = 'https://pineandsalt.example'
  await post('/api/brands', { name: 'Pine & Salt', link }, token)
  const profile = await (await get('/api/brand', token)).json()
  expect(profile).toMatchObject({ name: 'Pine & Salt', website: link })
})

test('ads carry the latest logo, whether it was uploaded or read from a website', async () => {
  const { service, upload, post, control, token } = await openShopOf()
  const logo = () => houseOf(service, demoId('organization', 'paying@mail.example')).logo
  await post('/api/brands', { link: 'https://mapleandwool.example' }, token)
  await control('time', { minutes: 1 })
  await expect.poll(logo).toMatch('mapleandwool')
  const { id, url } = await upload('new.png', 'image/png')
  await post('/api/account/logo', { uploadId: id }, token, 'PUT')
  expect(logo()).toBe(new URL(url ?? '').pathname)
})

test('the ads of a product carry the name of its own brand, whatever brands come and go', async () => {
  const { service, post, control, token } = await openShopOf('lena@pineandsalt.example')
  const organizationId = service.store
    .all('accounts')
    .find(({ email }) => email === 'lena@pineandsalt.example')?.organizationId
  const nameOn = (slug: string) => houseOf(service, organizationId ?? '', slug).name
  const addBrand = (name: string, link: string) => post('/api/brands', { name, link }, token)
  await addBrand('Pine & Salt', 'https://pineandsalt.example')
  await control('time', { minutes: 1 })
  await post('/api/products', { name: 'Sea soap' }, token)
  await control('time', { minutes: 1 })
  const { id } = await addBrand('Night & Shelf', 'https://nightshelf.example')
  const link = 'https://www.nightshelf.example/shelf'
  await post('/api/products', { name: 'Oak shelf', link }, token)
  expect(['sea-soap', 'oak-shelf'].map(nameOn)).toEqual(['Pine & Salt', 'Night & Shelf'])
  await post(`/api/brands/${id}`, undefined, token, 'DELETE')
  expect(nameOn('sea-soap')).toBe('Pine & Salt')
})

test('products of the shop and of another brand each get their own name and logo', async () => {
  const shop = await openShopOf('lena@pineandsalt.example')
  const { service, token, post, control } = shop
  const house = (slug: string) => houseOf(service, 'organization-lena', slug)
  const addBrand = (name: string, link: string) => post('/api/brands', { name, link }, token)
  for (const product of [
    { name: 'Sea soap', link: 'https://shop.pineandsalt.example/soap' },
    { name: 'Oak shelf', link: 'https://shop.nightshelf.example/oak' },
  ])
    await post('/api/products', product, token)
  await addBrand('Night & Shelf', 'https://nightshelf.example')
  expect(house('sea-soap').name).toBe('Pine & Salt')
  await addBrand('Pine & Salt', 'https://pineandsalt.example')
  await control('time', { minutes: 1 })
  await expect.poll(() => house('oak-shelf').logo).toMatch('nightshelf')

  const { id, url } = await shop.upload('new.png', 'image/png')
  await post('/api/account/logo', { uploadId: id }, token, 'PUT')
  expect(house('sea-soap').logo).toBe(new URL(url ?? '').pathname)
  expect(house('oak-shelf').logo).toMatch('nightshelf')
})
