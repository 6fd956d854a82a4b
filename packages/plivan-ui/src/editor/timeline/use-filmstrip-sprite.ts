import { useEffect, useState } from 'react'
import { buildFilmstrip, type FilmstripSprite } from '../../kit/media/filmstrip.ts'
import { clamp } from '../../lib/clamp.ts'

/** Twice the height of a part, for sharp screens. */
const FRAME_HEIGHT = 112
/** Enough for a first impression until all frames are read. */
const FIRST_FRAMES = 4
const FRAMES_PER_SECOND = 4
const FRAMES_MIN = 12
const FRAMES_MAX = 60

/** A filmstrip of the whole source. Each part of the video shows its own section. */
export function useFilmstripSprite(src: string | null, sourceDuration: number) {
  const [strip, setStrip] = useState<FilmstripSprite | null>(null)
  useEffect(() => {
    if (src === null || sourceDuration <= 0) return
    const building = new AbortController()
    const { signal } = building
    const frames = clamp(Math.round(sourceDuration * FRAMES_PER_SECOND), FRAMES_MIN, FRAMES_MAX)
    const build = async (count: number) => {
      const options = { src, sourceDuration, frames: count, height: FRAME_HEIGHT, signal }
      const built = await buildFilmstrip(options)
      // If the full filmstrip cannot be read, the first frames stay.
      if (!signal.aborted && built) setStrip(built)
    }
    void build(FIRST_FRAMES).then(() => build(frames))
    return () => building.abort()
  }, [src, sourceDuration])
  return strip
}
