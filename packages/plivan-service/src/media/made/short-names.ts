import { createHash } from 'node:crypto'
import { extname } from 'node:path'

/** What a file's name can hold on every system, with the folders before it. */
const NAME_MAX = 120

/** The name under which a file lies on the disk. Names that tell a whole order are too long for that. */
export function shortened(name: string) {
  if (name.length <= NAME_MAX) return name
  const folder = name.slice(0, name.indexOf('/') + 1)
  return `${folder}${createHash('sha256').update(name).digest('hex').slice(0, 40)}${extname(name)}`
}
