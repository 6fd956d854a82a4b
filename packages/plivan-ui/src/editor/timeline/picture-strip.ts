import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'

/** A still picture is a strip of one frame. */
export const pictureStrip = (url: string, { w, h }: { w: number; h: number }): FilmstripSprite => ({
  url,
  frameWidth: w,
  frames: 1,
  height: h,
})
