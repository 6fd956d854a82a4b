import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import { FilmProblem } from '../src/films/film-problem.ts'

const UNREADABLE = 'A picture in it could not be loaded.'

/** Where the service keeps a picture. A text may name pictures of its own organisation only. */
function ownAddress(address: string) {
  const { origin, pathname } = new URL(address, location.href)
  if (origin === MEDIA_ORIGIN || origin === location.origin) return pathname
  throw new FilmProblem(UNREADABLE)
}

export async function pictureData(address: string) {
  const answer = await fetch(ownAddress(address))
  if (!answer.ok) throw new FilmProblem(UNREADABLE)
  return dataAddress(await answer.blob())
}

/** A file as an address that holds all of it. */
export const dataAddress = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => typeof reader.result === 'string' && resolve(reader.result)
    reader.onerror = () => reject(new FilmProblem(UNREADABLE))
    reader.readAsDataURL(file)
  })
