import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'

const { env, platform } = process

/**
 * The programs that a key store needs on Linux, each with its package. Other systems have a key
 * store built in.
 */
export const KEY_STORE_TOOLS =
  platform === 'linux'
    ? { 'dbus-daemon': 'dbus-daemon', 'gnome-keyring-daemon': 'gnome-keyring' }
    : {}

/**
 * Opens a key store for all programs that are started from now on. Without one, no session is kept.
 */
export async function openKeyStore(folder) {
  if (platform !== 'linux') return
  const options = ['--session', '--nofork', '--print-address']
  const bus = spawn('dbus-daemon', options, { stdio: ['ignore', 'pipe', 'ignore'] })
  const [address] = await once(bus.stdout, 'data')
  env.DBUS_SESSION_BUS_ADDRESS = address.toString().trim()
  // A separate key store leaves the developer's own keys alone. It ends with the bus.
  env.XDG_DATA_HOME = join(folder, 'keys')
  spawnSync('gnome-keyring-daemon', ['--unlock', '--components=secrets'], {
    input: 'bench',
    stdio: ['pipe', 'ignore', 'ignore'],
  })
  process.on('exit', () => bus.kill())
  bus.unref()
  bus.stdout.unref()
}
