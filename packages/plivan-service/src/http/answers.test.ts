import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { ErrorEnvelopeSchema } from '@plivan/contract/error-codes.ts'
import {
  EmailKindSchema,
  OrganizationSchema,
  SignUpRoutingSchema,
  TeamSchema,
} from '@plivan/contract/records/account.ts'
import { BrandProfileSchema } from '@plivan/contract/records/brand.ts'
import {
  InspirationResponseSchema,
  OnboardingContentResponseSchema,
  SaleResponseSchema,
  TrendsResponseSchema,
} from '@plivan/contract/records/content.ts'
import { SessionSchema } from '@plivan/contract/records/session.ts'
import { StateEntriesSchema } from '@plivan/contract/records/state.ts'
import { BoardSchema } from '@plivan/contract/records/ticket.ts'
import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { expect, test, vi } from 'vitest'
import { NotStored } from '../store/journal.ts'
import { startTestService, temporaryFolder } from '../testing/test-service.ts'
import { readRange } from './file-answer.ts'

test.each([
  ['/api/session', SessionSchema],
  ['/api/organization', OrganizationSchema],
  ['/api/team', TeamSchema],
  ['/api/brand', BrandProfileSchema],
  ['/api/account/sign-up', SignUpRoutingSchema],
  ['/api/state?scope=user&keys=onboarding,none', StateEntriesSchema],
  ['/api/events/snapshot', BoardSchema],
  ['/api/content/onboarding', OnboardingContentResponseSchema],
  ['/api/home/trends', TrendsResponseSchema],
  ['/api/inspiration', InspirationResponseSchema],
  ['/api/content/sale', SaleResponseSchema],
  ['/auth/email/kind?email=a%40shop.example', EmailKindSchema],
])('the answer of %s matches the contract', async (path, schema) => {
  const service = await startTestService()
  await service.control('sale')
  const answer: unknown = await (await service.get(path, await service.signIn())).json()
  // Parsing drops unknown fields, so a misspelt optional field makes the two values differ.
  expect(schema.parse(answer)).toEqual(answer)
})

test.each([
  ['/api/tickets', 'gzip'],
  // Too short to be worth compressing.
  ['/api/credits', null],
])('the encoding of %s is %s', async (path, encoding) => {
  const service = await startTestService()
  const answer = await service.get(path, await service.signIn())
  expect(answer.headers.get('content-encoding')).toBe(encoding)
})

test.each([
  ['GET', '/api/session', 'nobody', undefined, 401, 'UNAUTHENTICATED'],
  ['GET', '/api/state?scope=world&keys=a', '', undefined, 400, 'VALIDATION'],
  ['PUT', '/api/state/world/a', '', '{"value":1}', 404, 'NOT_FOUND'],
  ['PUT', '/api/state/user/a', '', '{"value":', 400, 'VALIDATION'],
  ['PUT', '/api/state/user/a', '', '{}', 400, 'VALIDATION'],
  ['PUT', '/api/state/user/a', '', `{"value":"${'x'.repeat(70_000)}"}`, 413, 'PAYLOAD_TOO_LARGE'],
  ['POST', '/api/tickets', '', `{"request":"${'x'.repeat(2 ** 21)}"}`, 413, 'PAYLOAD_TOO_LARGE'],
  ['POST', '/api/uploads', '', 'no form', 400, 'VALIDATION'],
  ['POST', '/control/time', '', '{"minutes":', 400, 'VALIDATION'],
  ['GET', '/files/seal/shop/videos', '', undefined, 404, 'NOT_FOUND'],
  ['GET', '/files/seal/%E0%A4%A', '', undefined, 404, 'NOT_FOUND'],
  ['GET', '/api/nothing', '', undefined, 404, 'NOT_FOUND'],
])('%s %s is refused', async (method, path, who, body, status, code) => {
  const service = await startTestService()
  const authorization = `Bearer ${who || (await service.signIn())}`
  const headers = { authorization, 'content-type': 'application/json' }
  const answer = await fetch(service.url + path, { method, headers, ...(body && { body }) })
  expect(answer.status).toBe(status)
  expect(ErrorEnvelopeSchema.parse(await answer.json()).error.code).toBe(code)
})

test('only its organisation can read an uploaded file, whole or in parts', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const body = new FormData()
  body.set('file', new File(['speckled'], 'mug.txt', { type: 'text/plain' }))
  const headers = { authorization: `Bearer ${token}` }
  const sent = await fetch(`${service.url}/api/uploads`, { method: 'POST', headers, body })
  const upload = UploadSchema.parse(await sent.json())
  expect(upload).toMatchObject({ name: 'mug.txt', kind: 'text', size: 8 })

  const path = `/api/uploads/${upload.id}`
  const part = await service.get(path, token, { range: 'bytes=2-4' })
  expect([part.status, await part.text()]).toEqual([206, 'eck'])
  expect((await service.get(path, await service.signIn('looking@mail.example'))).status).toBe(404)
})

test('a file that does not arrive whole is refused and removed', async () => {
  const folder = temporaryFolder()
  const service = await startTestService(folder)
  const headers = {
    authorization: `Bearer ${await service.signIn()}`,
    'content-type': 'multipart/form-data; boundary=b',
  }
  const send = (body: string) =>
    fetch(`${service.url}/api/uploads`, { method: 'POST', headers, body })
  const head = '--b\r\ncontent-disposition: form-data; name="file"; filename="mug.txt"\r\n\r\n'
  for (const body of ['nothing', `${head}speck`, `${head}\r\n--b--`]) {
    expect((await send(body)).status).toBe(400)
  }
  expect(readdirSync(join(folder, 'files/uploads'))).toEqual([])
})

test('everybody who knows a file’s public address can read it, and nobody can guess one', async () => {
  const { get, service } = await startTestService()
  const { origin, pathname } = new URL(service.files.shopAddressOf('products/speckle-mug.webp'))
  expect(origin).toMatch(/^https:/)
  const file = await get(pathname)
  expect([file.status, file.headers.get('access-control-allow-origin')]).toEqual([200, '*'])
  for (const other of ['products/stone-teapot.webp', '../package.json']) {
    const guess = pathname.replace('products/speckle-mug.webp', encodeURIComponent(other))
    expect((await get(guess)).status).toBe(404)
  }
})

test.each([
  ['bytes=0-', { start: 0, end: 9 }],
  ['bytes=3-5', { start: 3, end: 5 }],
  ['bytes=3-50', { start: 3, end: 9 }],
  ['bytes=-4', { start: 6, end: 9 }],
  ['bytes=-40', { start: 0, end: 9 }],
  ['bytes=10-', undefined],
  ['bytes=-', undefined],
])('the range %s of ten bytes', (range, part) => {
  expect(readRange(range, 10)).toEqual(part)
})

test('a text that is too long is refused in plain words', async () => {
  const service = await startTestService()
  const name = 'x'.repeat(5000)
  const answer = await service.post('/api/projects', { name }, await service.signIn())
  expect(answer.error.message).toMatch(/^Write \d+ characters at most\.$/)
})

test('a change is refused with the reason when the disk is full', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  vi.spyOn(service.service.store, 'commit').mockImplementation(() => {
    throw new NotStored('The disk took no more.')
  })
  const answer = await service.post('/api/projects', { name: 'Winter' }, token)
  expect(answer.error).toMatchObject({ message: expect.stringContaining('disk is full') })
})
