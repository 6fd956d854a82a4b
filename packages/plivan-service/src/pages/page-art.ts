import { join } from 'node:path'
import { fileAnswer } from '../http/file-answer.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { mimeOf } from '../media/mimes.ts'
import type { App } from '../module.ts'

/** The files that the service's own pages show. Their addresses need not be secret. */
const ART = {
  '/art/application.svg': 'brand/application.svg',
  '/art/candle.mp4': 'videos/amber-and-cedar-october.mp4',
  '/art/candle-still.webp': 'videos/amber-and-cedar-october.webp',
  '/art/candle.webp': 'products/hearth-candle.webp',
  '/art/inter.woff2': 'fonts/inter.woff2',
}

export function pageArt(app: App) {
  for (const [address, file] of Object.entries(ART)) {
    app.get(address, ({ req }) => {
      const answer = fileAnswer(req.raw, join(mediaFolder, file), mimeOf(file))
      answer.headers.set('cache-control', 'public, max-age=3600')
      return answer
    })
  }
}
