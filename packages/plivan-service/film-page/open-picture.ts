import { PICTURE_CLIP_SECONDS } from '@plivan/ui/overlays/design-limits.ts'
import { FilmProblem } from '../src/films/film-problem.ts'
import type { Source } from './source.ts'

/** Opens a still picture as a silent video, for pictures with moving overlays. */
export async function openPicture(address: string): Promise<Source> {
  const picture = new Image()
  picture.src = address
  await picture.decode().catch(() => {
    throw new FilmProblem('The picture could not be read.')
  })
  return {
    duration: PICTURE_CLIP_SECONDS,
    width: picture.naturalWidth,
    height: picture.naturalHeight,
    frameRate: 30,
    async *frames(seconds) {
      for (const _ of seconds) {
        yield (context, { x, y, w, h }) => {
          // Without this, a picture without a background would get a black one.
          context.fillStyle = 'white'
          context.fillRect(x, y, w, h)
          context.drawImage(picture, x, y, w, h)
        }
      }
    },
    sound: null,
  }
}
