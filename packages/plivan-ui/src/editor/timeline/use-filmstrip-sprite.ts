import { useEffect, useState } from 'react'
import { buildFilmstrip, type FilmstripSprite } from '../../kit/media/filmstrip.ts'
import { clamp } from '../../lib/clamp.ts'

/** Twice the height of a part, for sharp screens. */
const FRAME_HEIGHT = 112
/** Enough to show what the video is like until all frames are read. */
const FIRST_FRAMES = 4
const FRAMES_PER_SECOND = 4
const FRAMES_MIN = 12
const FRAMES_MAX = 60

/** The pictures of the whole source, from which every part shows its own. */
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
      // The first frames stay when the others cannot be read.
      if (!signal.aborted && built) setStrip(built)
    }
    void build(FIRST_FRAMES).then(() => build(frames))
    return () => building.abort()
  }, [src, sourceDuration])
  return strip
}
