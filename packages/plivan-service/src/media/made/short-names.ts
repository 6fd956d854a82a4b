import { createHash } from 'node:crypto'
import { extname } from 'node:path'

/** The maximum length of a file name, including its folders, that all systems accept. */
const NAME_MAX = 120

/**
 * Returns the name of a file on disk. Names that contain a whole order are too long, so they are
 * hashed.
 */
export function diskNameOf(name: string) {
  if (name.length <= NAME_MAX) return name
  const folder = name.slice(0, name.indexOf('/') + 1)
  return `${folder}${createHash('sha256').update(name).digest('hex').slice(0, 40)}${extname(name)}`
}
