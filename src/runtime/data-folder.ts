import { homedir } from 'node:os'
import { join } from 'node:path'

/** Where this system keeps what a program stores for the operator. */
export function dataFolder(name: string, platform = process.platform, env = process.env) {
  const home = homedir()
  if (platform === 'darwin') return join(home, 'Library', 'Application Support', name)
  if (platform === 'win32') return join(env.APPDATA ?? join(home, 'AppData', 'Roaming'), name)
  return join(env.XDG_CONFIG_HOME || join(home, '.config'), name)
}
