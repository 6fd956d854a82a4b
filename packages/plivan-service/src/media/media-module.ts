import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import type { Service, ServiceModule } from '../module.ts'
import { pageArt } from '../pages/page-art.ts'
import { mimeOf } from './mimes.ts'
import { FILES_ROOT } from './public-files.ts'
import { createScaledPictures } from './scaled/scaled-pictures.ts'

const PUBLIC_HEADERS = {
  // Lets the window draw these files on a canvas and read the pixels.
  'access-control-allow-origin': '*',
  'cache-control': 'public, max-age=3600',
  // An uploaded web page or SVG must not run scripts with this service's origin.
  'content-security-policy': "script-src 'none'; form-action 'none'",
  'x-content-type-options': 'nosniff',
}

/** Serves files to anyone who knows their address, and pictures in any width. */
export function createMediaModule({ files }: Service): ServiceModule {
  const pictures = createScaledPictures(files.pathOf('copies'))
  return {
    name: 'media',
    start: () => pictures.stop,
    pages(app) {
      pageArt(app)
      app.get(`${FILES_ROOT}*`, async ({ req }) => {
        const name = files.nameAt(req.url)
        if (!name) return refuse('NOT_FOUND', 'No such file.')
        const path = await pictures.pathFor(files.pathOf(name), req.query('width'))
        const answer = fileAnswer(req.raw, path, mimeOf(path))
        for (const [header, value] of Object.entries(PUBLIC_HEADERS)) {
          answer.headers.set(header, value)
        }
        // A placeholder must not be cached, because the drawn file will have the same address.
        if (files.undrawnAt(req.url)) answer.headers.set('cache-control', 'no-store')
        return answer
      })
    },
  }
}
