import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** The paths to the folder from this file and from the built program. */
const PLACES = ['../../media', '../../packages/plivan-service/media']

const folders = PLACES.map((place) => fileURLToPath(new URL(place, import.meta.url)))
const found = folders.find((folder) => existsSync(folder))
if (!found) throw new Error(`The demo shop's media are not at ${folders.join(' or ')}`)

export const mediaFolder = found
