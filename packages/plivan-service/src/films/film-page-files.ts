import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/**
 * The paths of the film page's script, from the built service and from this file. `npm run build`
 * creates the script.
 */
const PLACES = ['../film/film-page.js', '../../../../dist/film/film-page.js']

export function filmScript() {
  const paths = PLACES.map((place) => fileURLToPath(new URL(place, import.meta.url)))
  const path = paths.find((candidate) => existsSync(candidate))
  if (!path) throw new Error(`The page that draws films is not at ${paths.join(' or ')}`)
  return readFileSync(path)
}

export const FILM_DOCUMENT =
  '<!doctype html><meta charset="utf-8"><title>Film</title><body><script src="film-page.js"></script>'
