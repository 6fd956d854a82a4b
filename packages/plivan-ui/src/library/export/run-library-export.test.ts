import { DISK_CLOSED } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { PlivanApiError } from '../../core/errors/api-error.ts'
import { pause } from '../../lib/pause.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { collectLibraryItems } from './collect-library-items.ts'
import { runLibraryExport } from './run-library-export.ts'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

const ITEMS = Array.from({ length: 10 }, (_, place) => libraryItemOf(`v${place}`))
const REQUEST = {
  items: ITEMS,
  truncated: false,
  method: 'download_all',
  choice: { folder: 'Autumn', folders: 'none', place: null },
  products: [],
} as const

/** A fake disk that records what is written, and a fake server whose answer a test can replace. */
function desk(fetch = (_path: string) => Promise.resolve(new Uint8Array([1]))) {
  const written: string[] = []
  return {
    written,
    transport: {
      fetchBytes: fetch,
      folders: {
        choose: () => Promise.resolve(null),
        create: (name: string) => Promise.resolve(`/home/mara/${name} (2)`),
        write: async (_folder: string, path: string) => void written.push(path),
      },
    },
  }
}

test('if one of ten files fails, nine are written and the failed one is reported', async () => {
  const { transport, written } = desk((path) =>
    path.includes('/v3/')
      ? Promise.reject(new PlivanApiError('NOT_FOUND', 404, 'Download failed (HTTP 404)'))
      : Promise.resolve(new Uint8Array([1])),
  )
  const end = await runLibraryExport(REQUEST, new AbortController().signal, () => {}, transport)
  expect(written).toHaveLength(9)
  expect(end).toMatchObject({
    phase: 'done',
    folder: 'Autumn (2)',
    done: 9,
    failed: [{ path: expect.stringMatching(/^v3/), message: 'Gone from the server' }],
  })
})

test.each([
  [60, 10],
  [Infinity, 0],
])('after an outage of %d s, %d of ten files are written', async (seconds, done) => {
  vi.useFakeTimers()
  const back = Date.now() + seconds * 1000
  const { transport } = desk(() =>
    Date.now() < back
      ? Promise.reject(new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, 'No connection'))
      : Promise.resolve(new Uint8Array([1])),
  )
  const end = runLibraryExport(REQUEST, new AbortController().signal, () => {}, transport)
  await vi.advanceTimersByTimeAsync(4 * 60_000)
  expect(await end).toMatchObject({ phase: 'done', done, failed: { length: 10 - done } })
})

test.each([0, 3000])('a file that fails in %d ms while others arrive is left out', async (ms) => {
  vi.useFakeTimers()
  const { transport } = desk(async (path) => {
    const isBroken = path.includes('/v0/')
    await pause(isBroken ? ms : 3000)
    if (isBroken) throw new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, 'Broke off')
    return new Uint8Array([1])
  })
  const end = runLibraryExport(REQUEST, new AbortController().signal, () => {}, transport)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await end).toMatchObject({ phase: 'done', done: 9, failed: [{ message: 'Broke off' }] })
})

test('cancelling keeps the written files and starts no others', async () => {
  const wait = new AbortController()
  const { transport, written } = desk()
  const end = await runLibraryExport(
    REQUEST,
    wait.signal,
    ({ done }) => done === 3 && wait.abort(),
    transport,
  )
  expect(end).toEqual({ phase: 'cancelled', folder: 'Autumn (2)', total: 10, done: written.length })
  expect(written.length).toBeLessThan(10)
})

test('a full disk ends the export, and no further file is fetched', async () => {
  const { transport, written } = desk()
  const fetchBytes = vi.fn<typeof transport.fetchBytes>(transport.fetchBytes)
  const write = async (folder: string, path: string) => {
    if (written.length === 2) throw new Error(DISK_CLOSED.full)
    await transport.folders.write(folder, path)
  }
  const folders = { ...transport.folders, write }
  const { signal } = new AbortController()
  expect(await runLibraryExport(REQUEST, signal, () => {}, { fetchBytes, folders })).toEqual({
    phase: 'error',
    message: `2 of 10 files are in “Autumn (2)”. ${DISK_CLOSED.full}`,
  })
  expect(fetchBytes.mock.calls.length).toBeLessThan(8)
})

test('a folder that cannot be made ends the export', async () => {
  const { transport } = desk()
  const create = () => Promise.reject(new Error('The disk is full.'))
  const folders = { ...transport.folders, create }
  const { signal } = new AbortController()
  expect(
    await runLibraryExport(REQUEST, signal, () => {}, { ...transport, folders }),
  ).toMatchObject({ phase: 'error', message: expect.stringContaining('The disk is full.') })
})

test('each item is exported once, newest first, up to the limit', async () => {
  const pages: Record<string, string[][]> = { video: [['a', 'b'], ['c']], image: [['b', 'd']] }
  const list = vi.fn<Parameters<typeof collectLibraryItems>[1]['list'] & {}>(
    async ({ type = '', after = '0' }) => {
      const page = Number(after)
      const ids = pages[type]?.[page] ?? []
      return {
        items: ids.map((id) =>
          libraryItemOf(id, { createdAt: `2026-11-0${id.charCodeAt(0) - 96}T12:00:00Z` }),
        ),
        hasNextPage: page + 1 < (pages[type]?.length ?? 0),
        endCursor: String(page + 1),
      }
    },
  )
  const queries = [{ type: 'video' }, { type: 'image' }] as const
  const take = async (maxItems: number, wanted: readonly (typeof queries)[number][] = queries) => {
    const options = { signal: new AbortController().signal, onFound: () => {}, list, maxItems }
    const { items, truncated } = await collectLibraryItems({ queries: wanted }, options)
    return [items.map(({ id }) => id).join(''), truncated]
  }
  expect(await take(10)).toEqual(['dcba', false])
  expect(await take(2)).toEqual(['db', true])
  list.mockClear()
  expect(await take(10, [])).toEqual(['', false])
  expect(list).not.toHaveBeenCalled()
})
