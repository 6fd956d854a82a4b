import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'

test('a fault happens as many times as was asked for', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const ask = () => service.get('/api/session', token)
  const spoil = (fault: object) =>
    service.control('fault', { route: 'GET /api/session', times: 1, ...fault })

  await spoil({ kind: 'refuse', code: 'PLAN_REQUIRED' })
  expect((await ask()).status).toBe(402)
  await spoil({ kind: 'page' })
  expect((await ask()).headers.get('content-type')).toContain('html')
  await spoil({ kind: 'cut' })
  await expect(ask()).rejects.toThrow('fetch failed')
  expect((await ask()).status).toBe(200)
})

test('the answer to a write can get lost although the write is done', async () => {
  const service = await startTestService()
  const token = await service.signIn()
  const project = { route: '/api/projects', kind: 'cut', times: 1 }
  await service.control('fault', project)
  await expect(service.post('/api/projects', { name: 'Autumn' }, token)).rejects.toThrow('fetch')
  const answer = await service.get('/api/projects', token)
  expect(await answer.json()).toMatchObject({ projects: [{ name: 'Autumn' }] })

  // This route answers without a body.
  await service.control('fault', { ...project, route: 'POST /auth/logout' })
  await expect(service.post('/auth/logout', {}, token)).rejects.toThrow('fetch')
  expect((await service.get('/api/projects', token)).status).toBe(401)
})

test('a stream can be cut, and a file can stop halfway', async () => {
  const service = await startTestService()
  const path = '/art/candle.mp4'
  const read = async () => {
    const answer = await service.get(path)
    let bytes = 0
    const reader = answer.body?.getReader()
    const late = new Promise<'silence'>((resolve) => setTimeout(resolve, 400, 'silence'))
    for (;;) {
      const part = await Promise.race([reader?.read().catch(() => 'cut'), late])
      if (typeof part !== 'object' || part.done) return [bytes, part]
      bytes += part.value?.length ?? 0
    }
  }
  await service.control('fault', { route: path, kind: 'cut', afterBytes: 1000, times: 1 })
  expect(await read()).toEqual([1000, 'cut'])
  await service.control('fault', { route: path, kind: 'hang', afterBytes: 70_000, times: 1 })
  expect(await read()).toEqual([70_000, 'silence'])
})

test('websites cannot make control calls', async () => {
  const service = await startTestService()
  const headers = { origin: 'https://shop.example' }
  const answer = await fetch(`${service.url}/control/start-again`, { method: 'POST', headers })
  expect(answer.status).toBe(403)
})
