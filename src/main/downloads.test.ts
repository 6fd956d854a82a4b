import { readdir, readFile, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { text } from 'node:stream/consumers'
import { setTimeout as wait } from 'node:timers/promises'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { expect, test, vi } from 'vitest'
import { fileTarget } from '../runtime/file-target.ts'
import type { ChooseSaveTarget } from '../runtime/runtime.ts'
import { createDownloads, DOWNLOAD_CUT_OFF, DOWNLOAD_WRITE_FAILED } from './downloads.ts'
import { SERVER_TOO_SLOW, SERVER_UNREACHABLE } from './request-proxy.ts'
import { memoryLog, newFolder, readText, sendJson, serve } from './testing/stand-ins.ts'

const PATH = '/api/library/download?ticket=secret'

async function setUp(
  answer: Parameters<typeof serve>[0],
  {
    chooseSaveTarget,
    ...clocks
  }: {
    chooseSaveTarget?: ChooseSaveTarget
    idleTimeoutMs?: number
    headersTimeoutMs?: number
    unreadMs?: number
  } = {},
) {
  const folder = await newFolder()
  const { log, lines } = memoryLog()
  const session = { token: 'token-1' as string | null }
  const onUnauthorized = vi.fn<() => void>()
  const downloads = createDownloads({
    serverUrl: await serve(answer),
    getToken: () => session.token,
    onUnauthorized,
    downloadsDir: '/downloads',
    e2eSaveDir: chooseSaveTarget ? null : folder,
    chooseSaveTarget: chooseSaveTarget ?? vi.fn<ChooseSaveTarget>(),
    log,
    ...clocks,
  })
  return { downloads, folder, lines, onUnauthorized, session }
}

test('saves a file in place of an older one', async () => {
  const { downloads, folder, lines } = await setUp((request, response) => {
    response.end(`file for ${request.headers.authorization}`)
  })
  await writeFile(join(folder, 'Ad 1.mp4'), 'older')
  const path = join(folder, 'Ad 1.mp4')
  expect(await downloads.download(PATH, 'Ad/1.mp4')).toEqual({ canceled: false, path })
  expect(await readFile(path, 'utf8')).toBe('file for Bearer token-1')
  expect(lines.join()).not.toMatch(/token-1|secret/)
})

const halfAFile: Parameters<typeof serve>[0] = (_, response) => {
  response.writeHead(200, { 'content-length': 100 }).write('half')
}

test.each([
  ['breaks off', (response: { destroy: () => void }) => response.destroy()],
  ['goes quiet', () => {}],
])('an older file survives a server that %s', async (_, then) => {
  const { downloads, folder, lines } = await setUp(
    (request, response) => {
      halfAFile(request, response)
      setTimeout(() => then(response), 10)
    },
    { idleTimeoutMs: 50 },
  )
  await writeFile(join(folder, 'a.mp4'), 'older')
  for (const form of [undefined, { ticket: 't' }]) {
    await expect(downloads.download(PATH, 'a.mp4', form)).rejects.toThrow(DOWNLOAD_CUT_OFF)
  }
  await expect(downloads.fetchBytes(PATH)).rejects.toThrow(DOWNLOAD_CUT_OFF)
  expect(await readdir(folder)).toEqual(['a.mp4'])
  expect(await readFile(join(folder, 'a.mp4'), 'utf8')).toBe('older')
  expect(lines.join()).not.toMatch(/token-1|secret/)
})

test('a small file is saved even if the connection closes while its place is being chosen', async () => {
  const picture = 'p'.repeat(20_000)
  const { downloads, folder } = await setUp(
    (request, response) => {
      response.end(picture, () => setTimeout(() => request.socket.end(), 20))
    },
    {
      async chooseSaveTarget(path) {
        await wait(100)
        return fileTarget(join(folder, basename(path)))
      },
    },
  )
  await downloads.download(PATH, 'Mug.webp')
  expect(await readFile(join(folder, 'Mug.webp'), 'utf8')).toBe(picture)
})

test.each([
  ['chosen', 'film'],
  ['not chosen', null],
])(
  'a film that breaks off before its place is %s does not count as a failure',
  async (_, content) => {
    let asked = 0
    const { downloads, folder } = await setUp(
      (request, response) => {
        asked += 1
        if (asked > 1) return response.end('film')
        halfAFile(request, response)
        setTimeout(() => response.destroy(), 10)
      },
      {
        async chooseSaveTarget(path) {
          await wait(100)
          return content === null ? null : fileTarget(join(folder, basename(path)))
        },
        unreadMs: 50,
      },
    )
    expect(await downloads.download(PATH, 'a.mp4')).toMatchObject({ canceled: content === null })
    expect(await readFile(join(folder, 'a.mp4'), 'utf8').catch(() => null)).toBe(content)
  },
)

test('a web page with status 200 is not saved as the file', async () => {
  const { downloads, folder } = await setUp((_, response) => {
    response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end('<p>Maintenance')
  })
  const message = 'Download failed (HTTP 502)'
  await expect(downloads.download(PATH, 'a.mp4')).rejects.toThrow(message)
  await expect(downloads.download(PATH, 'a.mp4', { ticket: 't' })).rejects.toThrow(message)
  await expect(downloads.fetchBytes(PATH)).rejects.toThrow(message)
  expect(await readdir(folder)).toEqual([])
})

test('a slow but steady server is never cut off', async () => {
  const { downloads, folder } = await setUp(
    (_, response) => {
      let pieces = 0
      const timer = setInterval(() => {
        pieces += 1
        response.write('piece ')
        if (pieces === 12) response.end()
        if (pieces === 12) clearInterval(timer)
      }, 20)
    },
    { idleTimeoutMs: 150, headersTimeoutMs: 150 },
  )
  await downloads.download(PATH, 'a.txt', { ticket: 't' })
  expect(await readFile(join(folder, 'a.txt'), 'utf8')).toBe('piece '.repeat(12))
})

test.each([
  [404, { error: { code: 'NOT_FOUND', message: ' No such chat ' } }, 'No such chat (HTTP 404)'],
  [404, '<html>', 'Download failed (HTTP 404)'],
  [401, { error: { code: 'X', message: '' } }, 'Download failed (HTTP 401)'],
])('a refusal %i %o discards the chosen file', async (status, body, message) => {
  const discard = vi.fn<() => Promise<void>>(async () => {})
  const chooseSaveTarget = vi.fn<ChooseSaveTarget>(async (path) => ({
    path,
    discard,
    write: async () => {},
  }))
  const { downloads, onUnauthorized } = await setUp(
    async (request, response) => {
      const isForm = request.method === 'POST' && (await readText(request)) === '{"ticket":"t"}'
      sendJson(response, isForm ? status : 500, body)
    },
    { chooseSaveTarget },
  )
  await expect(downloads.download(PATH, 'a', { ticket: 't' })).rejects.toThrow(message)
  expect(chooseSaveTarget).toHaveBeenCalledExactlyOnceWith('/downloads/a')
  expect(discard).toHaveBeenCalledOnce()
  expect(onUnauthorized).toHaveBeenCalledTimes(status === 401 ? 1 : 0)
  // A plain download fails before the operator is asked where to save it.
  await expect(downloads.download(PATH, 'a')).rejects.toThrow('Download failed (HTTP 500)')
  expect(chooseSaveTarget).toHaveBeenCalledOnce()
})

test('a file is not garbage-collected while its place is being chosen', async () => {
  setFlagsFromString('--expose-gc')
  const collectGarbage = runInNewContext('gc')
  const saved = vi.fn<(content: string) => void>()
  const chooseSaveTarget: ChooseSaveTarget = async (path) => {
    // The runtime reports collected objects in a separate task.
    for (let round = 0; round < 3; round += 1) {
      await wait(10)
      collectGarbage()
    }
    return { path, discard: async () => {}, write: async (body) => saved(await text(body)) }
  }
  const { downloads } = await setUp((_, response) => response.end('film'), { chooseSaveTarget })
  await downloads.download(PATH, 'a')
  expect(saved).toHaveBeenCalledExactlyOnceWith('film')
})

test('cancelling the dialog does not make the server build the file', async () => {
  const asked = vi.fn<(method?: string) => void>()
  const chooseSaveTarget = async () => null
  const { downloads } = await setUp(
    (request, response) => {
      asked(request.method)
      response.end('x')
    },
    { chooseSaveTarget },
  )
  const canceled = { canceled: true, path: null }
  expect(await downloads.download(PATH, 'a', { ticket: 't' })).toEqual(canceled)
  expect(asked).not.toHaveBeenCalled()
  expect(await downloads.download(PATH, 'a')).toEqual(canceled)
  expect(asked).toHaveBeenCalledOnce()
})

test.each([undefined, { ticket: 't' }])(
  'a cancelled download of %o leaves no file',
  async (form) => {
    const { downloads, folder } = await setUp((request, response) => {
      halfAFile(request, response)
      setTimeout(() => downloads.cancel('id'), 10)
    })
    const cancelled = { canceled: true, path: null }
    expect(await downloads.download(PATH, 'a.zip', form, 'id')).toEqual(cancelled)
    expect(await readdir(folder)).toEqual([])
  },
)

test('a disk failure is told apart from a server failure', async () => {
  const chooseSaveTarget: ChooseSaveTarget = async (path) => ({
    path,
    discard: async () => {},
    async write(body) {
      for await (const _ of body) throw new Error('disk full')
    },
  })
  const { downloads } = await setUp((_, response) => response.end('x'), { chooseSaveTarget })
  await expect(downloads.download(PATH, 'a')).rejects.toThrow(DOWNLOAD_WRITE_FAILED)
})

test.each([
  ['/auth/logout', undefined],
  ['/api/../auth/logout', undefined],
  ['api/a', undefined],
  ['/api/a', ['t']],
  ['/api/a', { ticket: 7 }],
  ['/api/a', { 'a b': 't' }],
  ['/api/a', { ticket: 'x'.repeat(100_000) }],
])('%s with %o is refused before anything happens', async (path, form) => {
  const chooseSaveTarget = vi.fn<ChooseSaveTarget>()
  const answer = vi.fn<() => void>()
  const { downloads } = await setUp(answer, { chooseSaveTarget })
  await expect(downloads.download(path, 'a', form)).rejects.toThrow(/^(?!.*HTTP \d{3})/)
  expect(chooseSaveTarget).not.toHaveBeenCalled()
  expect(answer).not.toHaveBeenCalled()
})

test('a server that is off or silent leads to a readable error', async () => {
  const { downloads } = await setUp(() => {}, { headersTimeoutMs: 30 })
  await expect(downloads.fetchBytes(PATH)).rejects.toThrow(SERVER_TOO_SLOW)
  const off = await setUp((request) => request.socket.destroy())
  await expect(off.downloads.fetchBytes(PATH)).rejects.toThrow(SERVER_UNREACHABLE)
})

test('returns the bytes of a file', async () => {
  const { downloads } = await setUp((_, response) => response.end(Buffer.from([0, 255, 7])))
  expect([...(await downloads.fetchBytes(PATH))]).toEqual([0, 255, 7])
})
