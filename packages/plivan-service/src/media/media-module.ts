import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import type { App, Service, ServiceModule } from '../module.ts'
import { callerOf } from '../session/account-session.ts'
import { fileNamedBy, mimeOf } from './media-files.ts'

const PRIVATE = '/api/media/'
const PUBLIC = '/media/'

/** The shop's media: for the application's pages with the session, and for everybody. */
export function createMediaModule(service: Service): ServiceModule {
  const answer = (request: Request, root: string) => {
    const file = fileNamedBy(request, root)
    const path = service.media.pathOf(file)
    return path ? fileAnswer(request, path, mimeOf(file)) : refuse('NOT_FOUND', 'No such file.')
  }

  return {
    name: 'media',
    pages(app: App) {
      app.get(`${PRIVATE}*`, ({ req }) => {
        callerOf(service, req.raw)
        return answer(req.raw, PRIVATE)
      })
      app.get(`${PUBLIC}*`, ({ req }) => {
        const file = answer(req.raw, PUBLIC)
        // Pages of another origin draw these on a canvas and read it.
        file.headers.set('access-control-allow-origin', '*')
        file.headers.set('cache-control', 'public, max-age=3600')
        return file
      })
    },
  }
}
