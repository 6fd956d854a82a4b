import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import { FilmProblem } from '../src/films/film-problem.ts'

const UNREADABLE = 'A picture in it could not be loaded.'

/** The path of a picture on this service. Pictures from other hosts are refused. */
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

/** A file as a data URL. */
export const dataAddress = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => typeof reader.result === 'string' && resolve(reader.result)
    reader.onerror = () => reject(new FilmProblem(UNREADABLE))
    reader.readAsDataURL(file)
  })
