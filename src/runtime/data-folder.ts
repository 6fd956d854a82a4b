import { homedir } from 'node:os'
import { join } from 'node:path'

/** The system's folder for a program's data. */
export function dataFolder(name: string, platform = process.platform, env = process.env) {
  const home = homedir()
  if (platform === 'darwin') return join(home, 'Library', 'Application Support', name)
  if (platform === 'win32') return join(env.APPDATA ?? join(home, 'AppData', 'Roaming'), name)
  return join(env.XDG_CONFIG_HOME || join(home, '.config'), name)
}
