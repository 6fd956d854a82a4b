import { join } from 'node:path'
import { fileAnswer } from '../http/file-answer.ts'
import { ownPagesOnly } from '../http/own-pages-only.ts'
import { refuse } from '../http/refuse.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { mimeOf } from '../media/mimes.ts'
import type { App, Service } from '../module.ts'
import { DrawnShapeSchema, type FilmJob } from './film-job.ts'
import { type FilmOrder, createFilmOrder } from './film-order.ts'
import { FILM_DOCUMENT, filmScript } from './film-page-files.ts'
import { FilmProblem } from './film-problem.ts'
import type { OpenHidden } from './hidden-browser.ts'

const HANGS = 'Drawing this stopped half way. Try again.'

/** Some computers have no emoji font. */
const EMOJI_FONT = join(mediaFolder, 'fonts/emoji/emoji.woff2')

export type FilmStudio = ReturnType<typeof createFilmStudio>

/** Draws films on a page in a hidden browser, one at a time. */
export function createFilmStudio(service: Service, openHidden: OpenHidden) {
  /** The orders by key. The key is an unguessable part of the page's address. */
  const orders = new Map<string, FilmOrder>()
  /** Settles when the last queued film is finished. */
  let free: Promise<unknown> = Promise.resolve()

  /** Queues a film. The name must be new. The signal cancels the film. */
  function draw(name: string, job: FilmJob, dropped: AbortSignal) {
    const film = free.then(() => drawNow(name, job, dropped))
    free = film.catch(() => {})
    return film
  }

  /** A film is tried again once if the page gets stuck. */
  async function drawNow(name: string, job: FilmJob, dropped: AbortSignal) {
    const film = (await attempt(name, 1, job, dropped)) ?? (await attempt(name, 2, job, dropped))
    return film ?? Promise.reject(new FilmProblem(HANGS))
  }

  async function attempt(name: string, number: number, job: FilmJob, dropped: AbortSignal) {
    const key = service.secrets.token(`film ${name} ${number}`)
    const order = createFilmOrder(service.files, name, job)
    orders.set(key, order)
    const over = new AbortController()
    const address = `${service.url()}/films/${key}/`
    const browser = openHidden(address, AbortSignal.any([dropped, over.signal]))
    const endedEarly = browser.then(() => {
      throw new Error('The browser ended before the film was drawn')
    })
    try {
      return await Promise.race([order.drawn, endedEarly])
    } finally {
      order.close()
      orders.delete(key)
      over.abort()
      await browser.catch(() => {})
    }
  }

  /** The routes through which the page reads its order and sends the result. */
  function pages(app: App) {
    const orderOf = (key: string) => {
      const order = orders.get(key) ?? refuse('NOT_FOUND', 'This film is not being drawn.')
      order.heard()
      return order
    }
    app.use('/films/*', ownPagesOnly)
    app.get('/films/:key/', ({ req, html }) => {
      orderOf(req.param('key'))
      return html(FILM_DOCUMENT)
    })
    app.get('/films/:key/film-page.js', ({ req, body }) => {
      orderOf(req.param('key'))
      return body(filmScript(), 200, { 'content-type': 'text/javascript' })
    })
    app.get('/films/:key/emoji.woff2', ({ req }) => {
      orderOf(req.param('key'))
      return fileAnswer(req.raw, EMOJI_FONT, mimeOf(EMOJI_FONT))
    })
    app.get('/films/:key/job', ({ req, json }) => json(orderOf(req.param('key')).job))
    app.post('/films/:key/:message', async ({ req, body }) => {
      const order = orderOf(req.param('key'))
      const message = req.param('message')
      if (message === 'film' || message === 'poster') await order.receive(message, req.raw)
      if (message === 'done') order.finish(DrawnShapeSchema.parse(await req.json()))
      if (message === 'problem') order.fail(new FilmProblem(await req.text()))
      if (message === 'failure') order.fail(new Error(await req.text()))
      return body(null, 204)
    })
  }

  return { draw, pages }
}
