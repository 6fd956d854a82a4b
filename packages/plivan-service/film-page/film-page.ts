import type { FilmJob } from '../src/films/film-job.ts'
import { FilmProblem } from '../src/films/film-problem.ts'
import { drawFilm } from './draw-film.ts'
import { drawPhotoFilm } from './photo-film/draw-photo-film.ts'

declare global {
  var gc: (() => void) | undefined
}

/*
 * The page that the service opens in a hidden browser to draw one film. It fetches its job from a
 * path next to its own address and posts the results there.
 */

const send = (name: string, body: BodyInit) => fetch(name, { method: 'POST', body })

/** Pictures of single frames fill the memory faster than the browser would free it. */
const tidyUp = () => globalThis.gc?.()

async function draw() {
  const job: FilmJob = await (await fetch('job')).json()
  const onSecond = () => {
    tidyUp()
    void send('progress', '')
  }
  const { file, poster, ...shape } = await (job.media === 'photo film'
    ? drawPhotoFilm(job, onSecond)
    : drawFilm(job, onSecond))
  if (poster) await send('poster', poster)
  await send('film', file)
  await send('done', JSON.stringify(shape))
}

draw().catch((error: unknown) =>
  error instanceof FilmProblem ? send('problem', error.message) : send('failure', String(error)),
)
