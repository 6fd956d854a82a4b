import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { setFailureReporter } from '../../kit/layers/toast.tsx'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { IMPORT_IMAGE_MAX_BYTES, importFilesAdded, importRefusal } from './import-checks.ts'
import { importRows } from './import-rows.ts'
import { importActions, useLibraryImport } from './import-store.ts'
import { noteRunningImports, reportInterruptedImports } from './interrupted-imports.ts'
import { videoFormatOf } from './video-format.ts'

test.each([
  ['cup.PNG', '', 1, undefined],
  ['cup.txt', 'image/png; charset=utf-8', 1, undefined],
  ['cup.png', 'text/plain', 1, 'type'],
  ['cup', '', 0, 'type'],
  ['cup.mov', '', 0, 'empty'],
  ['cup.png', '', IMPORT_IMAGE_MAX_BYTES, undefined],
  ['cup.png', '', IMPORT_IMAGE_MAX_BYTES + 1, 'image_too_large'],
  ['cup.mp4', 'video/mp4', 10 * IMPORT_IMAGE_MAX_BYTES, 'video_too_large'],
])('%s of the type %j with %i bytes: %s', (name, type, size, reason) => {
  expect(importRefusal({ name, type, size })).toBe(reason)
})

test('the report of added files names each reason once', () => {
  const files = [
    { name: 'a.png', type: '', size: 0 },
    { name: 'b.png', type: '', size: 0 },
    { name: 'c.pdf', type: '', size: 1 },
    { name: 'd.mov', type: '', size: 1 },
  ]
  expect(importFilesAdded(files)).toEqual({
    count: 4,
    images: 2,
    videos: 1,
    refused_count: 3,
    refused_reasons: ['type', 'empty'],
  })
})

/** Decodes every picture unless `isBroken` is set. */
class StandInImage {
  static isBroken = false
  readonly naturalWidth = 1
  readonly naturalHeight = 1
  src = ''
  decode = () => (StandInImage.isBroken ? Promise.reject(new Error('broken')) : Promise.resolve())
}
beforeEach(() => {
  StandInImage.isBroken = false
  vi.stubGlobal('Image', StandInImage)
})

test('a file that only looks like a picture is refused before it is sent', async () => {
  const requests: string[] = []
  installServer((request) => {
    requests.push(request)
    return refusal(500, 'INTERNAL')
  })
  StandInImage.isBroken = true
  importActions.add([picture('letter.png')])
  await expect.poll(statuses).toEqual(['error'])
  expect(useLibraryImport.getState().rows[0]?.state).toMatchObject({ refused: true })
  expect(requests).toEqual([])
  resetLocalState()
})

/** A video file with the given format code. */
function videoIn(code: string) {
  const box = (kind: string, content: string) => {
    const size = String.fromCharCode(0, 0, 0, 8 + content.length)
    return size + kind + content
  }
  const track = box('stsd', `\0\0\0\0\0\0\0\u0001${box(code, 'hvc1')}`)
  const file = box('ftyp', 'qt  ') + box('mdat', 'stsd hvc1 moov') + box('moov', track)
  const bytes = Uint8Array.from(file, (sign) => sign.charCodeAt(0))
  return new File([bytes], 'cup.mp4', { type: 'video/mp4' })
}

test.each([
  ['hvc1', 'HEVC'],
  ['apch', 'ProRes'],
  ['avc1', undefined],
])('the format %s at the end of a file is %s', async (code, name) => {
  expect(await videoFormatOf(videoIn(code))).toBe(name)
})

const picture = (name: string) => new File(['x'], name, { type: 'image/png' })
const uploadOf = (id: string) =>
  answer({
    id,
    ticketId: null,
    name: id,
    kind: 'image',
    mime: 'image/png',
    size: 1,
    url: null,
    readState: 'unread',
    readError: null,
    createdAt: '2026-03-02T09:00:00Z',
  })
const statuses = () => useLibraryImport.getState().rows.map(({ state }) => state.status)

test.each([
  ['avc1', 'slow to open', '', 'done'],
  ['avc1', 'broken', '', 'error'],
  ['hvc1', 'slow to open', 'probably', 'done'],
  ['hvc1', 'slow to open', '', 'error'],
])(
  'a video in %s that is %s, with canPlayType "%s", ends as "%s"',
  async (code, how, plays, status) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    onTestFinished(() => void vi.useRealTimers())
    const element = { removeAttribute() {}, load() {}, canPlayType: () => plays }
    const video = Object.assign(new EventTarget(), element)
    vi.stubGlobal('document', { createElement: () => video })
    installServer(() => answer(libraryItemOf('item')), {
      upload: async (_file, name) => uploadOf(name),
    })
    importActions.add([videoIn(code)])
    if (how === 'broken') video.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(10_000)
    await expect.poll(statuses).toEqual([status])
    resetLocalState()
  },
)

test('a failed file does not affect the others, and can be retried', async () => {
  const saved: unknown[] = []
  let isBroken = true
  installServer(
    (_request, body) => {
      saved.push(body)
      return answer(libraryItemOf('item'))
    },
    {
      upload: async (_file, name) =>
        isBroken && name === 'b.png' ? refusal(500, 'INTERNAL', 'Broken off') : uploadOf(name),
    },
  )
  const mug = { slug: 'mug', name: 'Mug', imageUrl: null }
  importActions.add([picture('a_cup.png'), picture('b.png'), picture('c.pdf')], mug)
  importActions.add([new File([], 'empty.png')])
  await expect.poll(statuses).toEqual(['done', 'error', 'done', 'error'])
  expect(saved[0]).toEqual({ name: 'a cup', creative: true, product: 'mug' })

  // Failed files are still listed when the operator returns to the page.
  importActions.open()
  importActions.leave()
  importActions.open()
  expect(statuses()).toHaveLength(4)
  isBroken = false
  for (const { id } of useLibraryImport.getState().rows) importActions.retry(id)
  await expect.poll(statuses).toEqual(['done', 'done', 'done', 'error'])
  importActions.clear()
  expect(statuses()).toEqual([])
})

const LATER = { name: 'a', createdAt: '2026-03-02T09:00:01Z' }
test.each([
  [1, { variantId: 'a.png' }],
  // The server has given the file a new id.
  [1, { ...LATER, media: 'image' as const }],
  [2, { ...LATER, media: 'video' as const }],
])('an unanswered save is sent %i times if the Library has %j', async (times, saved) => {
  const requests: string[] = []
  const inLibrary = libraryItemOf('item', { source: 'upload', ...saved })
  installServer(
    (request) => {
      requests.push(request)
      // Neither the save request nor the search for its result gets an answer.
      if (requests.length <= 2) return refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
      if (request.startsWith('POST')) return answer(libraryItemOf('new'))
      return answer({ items: [inLibrary], hasNextPage: false, endCursor: null })
    },
    { upload: async (_file, name) => uploadOf(name) },
  )
  importActions.add([picture('a.png')])
  await expect.poll(statuses).toEqual(['error'])
  importActions.retry(useLibraryImport.getState().rows[0]?.id ?? 0)
  await expect.poll(statuses).toEqual(['done'])
  expect(requests.filter((request) => request.startsWith('POST'))).toHaveLength(times)
  importActions.clear()
})

test('files added before a product was chosen belong to it too', async () => {
  const filed: unknown[] = []
  installServer(
    (_request, body) => {
      filed.push(body)
      return answer(libraryItemOf('item', Object(body)))
    },
    { upload: async (_file, name) => uploadOf(name) },
  )
  importActions.add([picture('a.png')])
  await expect.poll(statuses).toEqual(['done'])
  await importActions.chooseProduct({ slug: 'mug', name: 'Mug', imageUrl: null })
  expect(filed).toEqual([{ name: 'a', creative: true }, { product: 'mug' }])
  importActions.clear()
})

test('four files upload at once, and a sign-out ends them all', async () => {
  const uploads: { resolve: (response: PlivanResponse) => void }[] = []
  const server = vi.fn<() => PlivanResponse>(() => answer(libraryItemOf('item')))
  installServer(server, {
    upload() {
      const waiting = deferred<PlivanResponse>()
      uploads.push(waiting)
      return waiting.promise
    },
  })
  importActions.add(Array.from({ length: 6 }, (_, at) => picture(`${at}.png`)))
  await expect.poll(() => uploads).toHaveLength(4)
  const [first] = useLibraryImport.getState().rows
  importActions.remove(first?.id ?? 0)
  expect(statuses()).toHaveLength(6)

  resetLocalState()
  uploads[0]?.resolve(uploadOf('a'))
  await Promise.resolve()
  expect(statuses()).toEqual([])
  expect(server).not.toHaveBeenCalled()
})

test('the next start says once which files did not reach the Library', () => {
  usePlivan.setState({ session: sessionOf('ada') })
  const told: unknown[] = []
  setFailureReporter(({ error }) => told.push(error))
  const startAfter = (...files: File[]) => {
    noteRunningImports(importRows(files, () => 1))
    reportInterruptedImports([])
    reportInterruptedImports([])
  }
  const refused = new File([], 'empty.png')
  startAfter(refused)
  startAfter(picture('cup.png'), refused)
  startAfter(picture('cup.png'), picture('mug.png'), picture('jar.png'))
  setFailureReporter(() => {})
  expect(told).toEqual([
    expect.stringContaining('“cup” was not added'),
    expect.stringContaining('“cup” and 2 other files were not added'),
  ])
})
