import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'

/** A filmstrip with the still picture as its only frame. */
export const pictureStrip = (url: string, { w, h }: { w: number; h: number }): FilmstripSprite => ({
  url,
  frameWidth: w,
  frames: 1,
  height: h,
})
