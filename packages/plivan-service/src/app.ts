import type { HttpBindings } from '@hono/node-server'
import { SESSION_TOKEN_HEADER } from '@plivan/contract/records/session.ts'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { HTTPException } from 'hono/http-exception'
import { openControlDoor } from './control/control-door.ts'
import { answerRoutes } from './http/answer-routes.ts'
import { ownPagesOnly } from './http/own-pages-only.ts'
import { failure } from './http/refuse.ts'
import type { Service, ServiceModule } from './module.ts'
import { callerOf, renewToken } from './session/account-session.ts'
import { isDiskFull } from './store/journal.ts'

const DISK_FULL = 'The server’s disk is full. Make room on it and try again.'

/** Builds the HTTP application from all modules. */
export function createApp(service: Service, modules: ServiceModule[]) {
  const app = new Hono<{ Bindings: HttpBindings }>()

  for (const path of ['/control/*', '/mail', '/desktop/*', '/graphql']) app.use(path, ownPagesOnly)
  openControlDoor(app, modules)
  app.use(service.faults.spoil)
  // Compresses only JSON: files must keep their length, and events must not wait in a buffer.
  app.use('/api/*', compress({ contentTypeFilter: /^application\/json/ }))
  app.use('/api/*', async (context, next) => {
    await next()
    const token = renewToken(service, context.req.raw)
    if (token) context.res.headers.set(SESSION_TOKEN_HEADER, token)
  })

  for (const module of modules) module.pages?.(app)
  answerRoutes(app, modules, (request) => callerOf(service, request))

  app.notFound(() => failure('NOT_FOUND', 'There is nothing at this address.'))
  app.onError((error) => {
    if (error instanceof HTTPException) return error.getResponse()
    if (isDiskFull(error)) return failure('INTERNAL', DISK_FULL)
    console.error(error)
    return failure('INTERNAL', 'Something went wrong in the demo service.')
  })
  return app
}
