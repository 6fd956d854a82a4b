import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import type { Service, ServiceModule } from '../module.ts'
import { pageArt } from '../pages/page-art.ts'
import { mimeOf } from './mimes.ts'
import { FILES_ROOT } from './public-files.ts'

const PUBLIC_HEADERS = {
  // Lets the window draw these files on a canvas and read the pixels.
  'access-control-allow-origin': '*',
  'cache-control': 'public, max-age=3600',
  // An uploaded web page or SVG must not run scripts with this service's origin.
  'content-security-policy': "script-src 'none'; form-action 'none'",
  'x-content-type-options': 'nosniff',
}

/** Serves files to everybody who knows their address. */
export function createMediaModule({ files }: Service): ServiceModule {
  return {
    name: 'media',
    pages(app) {
      pageArt(app)
      app.get(`${FILES_ROOT}*`, ({ req }) => {
        const name = files.nameAt(req.url)
        if (!name) return refuse('NOT_FOUND', 'No such file.')
        const path = files.pathOf(name)
        const answer = fileAnswer(req.raw, path, mimeOf(path))
        for (const [header, value] of Object.entries(PUBLIC_HEADERS)) {
          answer.headers.set(header, value)
        }
        // Another file will have this address once it is drawn.
        if (files.undrawnAt(req.url)) answer.headers.set('cache-control', 'no-store')
        return answer
      })
    },
  }
}
