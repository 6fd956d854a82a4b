import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { Worker } from 'node:worker_threads'
import { z } from 'zod'

/** SVGs are left out because they fit any width, GIFs because their copies would not be animated. */
const SCALABLE = ['.jpg', '.png', '.webp']
const COPY_ENDINGS = ['.jpg', '.webp']
/** Widths outside these limits are replaced by the nearest limit. */
const WIDTH_MIN = 16
const WIDTH_MAX = 2560
const COPIES_MAX = 3000

/** The paths to the script from this file and from the built program. */
const PLACES = ['./copy-maker.mjs', '../../packages/plivan-service/src/media/scaled/copy-maker.mjs']

const AnswerSchema = z.object({ id: z.number(), made: z.string().nullable() })

/** Caches copies of pictures in the widths that pages have requested. */
export function createScaledPictures(folder: string) {
  const waiting = new Map<number, (made: string | null) => void>()
  const making = new Map<string, Promise<string | null>>()
  /** Pictures that need no copy or cannot be read. */
  const copiedNever = new Set<string>()
  let maker: Worker | undefined
  let lastId = 0

  function openMaker() {
    const program = PLACES.map((place) => new URL(place, import.meta.url)).find((url) =>
      existsSync(fileURLToPath(url)),
    )
    if (!program) throw new Error('The program that makes smaller pictures is missing')
    const opened = new Worker(program)
    opened.on('message', (answer) => {
      const { id, made } = AnswerSchema.parse(answer)
      waiting.get(id)?.(made)
      waiting.delete(id)
    })
    opened.on('error', (error) => console.error('Smaller pictures cannot be made', error))
    opened.on('exit', () => {
      if (maker === opened) maker = undefined
      for (const settle of waiting.values()) settle(null)
      waiting.clear()
    })
    // The thread must not keep the process alive when the service stops.
    opened.unref()
    return opened
  }

  function make(path: string, width: number, copy: string) {
    mkdirSync(folder, { recursive: true })
    maker ??= openMaker()
    const id = (lastId += 1)
    const made = new Promise<string | null>((resolve) => void waiting.set(id, resolve))
    maker.postMessage({ id, path, width, copy })
    return made.then((found) => {
      removeOldest(folder)
      return found
    })
  }

  return {
    /**
     * Returns the path of a copy in this width, or the picture's own path if it is not wider or
     * cannot be scaled.
     */
    pathFor: async (path: string, asked: string | undefined) => {
      const file = statSync(path, { throwIfNoEntry: false })
      if (!asked || !/^\d+$/.test(asked) || !file || !SCALABLE.includes(extname(path))) return path
      const width = Math.min(WIDTH_MAX, Math.max(WIDTH_MIN, Number(asked)))
      const key = createHash('sha256').update(`${path} ${file.mtimeMs} ${width}`).digest('hex')
      const copy = join(folder, key.slice(0, 40))
      if (copiedNever.has(copy)) return path
      const ready = COPY_ENDINGS.map((ending) => copy + ending).find((each) => existsSync(each))
      if (ready) return ready
      const made = making.get(copy) ?? make(path, width, copy)
      making.set(copy, made)
      const found = await made
      making.delete(copy)
      if (!found) copiedNever.add(copy)
      return found ?? path
    },
    stop: async () => {
      await maker?.terminate()
    },
  }
}

/** Removes half of the copies in one go, so that this rarely has to run. */
function removeOldest(folder: string) {
  const names = readdirSync(folder)
  if (names.length <= COPIES_MAX) return
  const madeAt = (name: string) =>
    statSync(join(folder, name), { throwIfNoEntry: false })?.mtimeMs ?? 0
  const aged = names.map((name) => ({ name, at: madeAt(name) })).toSorted((a, b) => a.at - b.at)
  for (const { name } of aged.slice(0, COPIES_MAX / 2)) rmSync(join(folder, name), { force: true })
}
