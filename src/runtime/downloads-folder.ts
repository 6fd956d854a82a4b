import { readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'

/** The operator's Downloads folder, which Linux desktops may name in their own language. */
export function downloadsFolder(home = homedir()) {
  try {
    const config = process.env.XDG_CONFIG_HOME ?? join(home, '.config')
    const folders = readFileSync(join(config, 'user-dirs.dirs'), 'utf8')
    const named = /^XDG_DOWNLOAD_DIR="(.+)"$/m.exec(folders)?.[1]
    if (named) return named.replace('$HOME', home)
  } catch {
    // Only Linux desktops have this file.
  }
  return join(home, 'Downloads')
}
