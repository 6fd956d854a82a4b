import { createWriteStream } from 'node:fs'
import { mkdir, rename } from 'node:fs/promises'
import { dirname } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { extensionOf } from '../media/mimes.ts'
import type { PublicFiles } from '../media/public-files.ts'
import type { DrawnShape, FilmJob } from './film-job.ts'

/**
 * The page reports progress for each second of a film. After this long without a report, it is
 * considered stuck.
 */
const SILENCE_MS = 60_000

type Places = Pick<PublicFiles, 'addressOf' | 'pathOf'>

interface DrawnFilm extends DrawnShape {
  url: string
  /** Null for a picture, and for a film that already has a poster. */
  posterUrl: string | null
}

export type FilmOrder = ReturnType<typeof createFilmOrder>

/** A film that a page is drawing. The names of its files begin with `name`. */
export function createFilmOrder(files: Places, name: string, job: FilmJob) {
  const addresses = new Map<string, string>()
  let settle: (film: DrawnFilm | null) => void
  let fail: (reason: Error) => void
  /** Resolves to null if the page is stuck. */
  const drawn = new Promise<DrawnFilm | null>((resolve, reject) => {
    settle = resolve
    fail = reject
  })
  const silence = setTimeout(() => settle(null), SILENCE_MS)

  return {
    job,
    drawn,
    /** Restarts the timeout. Called whenever the page sends a request. */
    heard: () => void silence.refresh(),
    /** Stores the film or its poster. An incomplete file keeps its temporary name. */
    async receive(part: string, { headers, body }: Request) {
      const file = `${name}-${part}${extensionOf(headers.get('content-type') ?? '')}`
      const path = files.pathOf(file)
      if (!body) throw new Error(`The ${part} is empty`)
      await mkdir(dirname(path), { recursive: true })
      await pipeline(body, createWriteStream(`${path}.part`))
      await rename(`${path}.part`, path)
      addresses.set(part, files.addressOf(file))
    },
    finish(shape: DrawnShape) {
      const url = addresses.get('film')
      if (url) settle({ ...shape, url, posterUrl: addresses.get('poster') ?? null })
      else fail(new Error('The film did not arrive'))
    },
    fail: (reason: Error) => fail(reason),
    close: () => clearTimeout(silence),
  }
}
