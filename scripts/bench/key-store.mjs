import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'

const { env, platform } = process

/** The programs that it takes on Linux, each with its package. Other systems bring a key store. */
export const KEY_STORE_TOOLS =
  platform === 'linux'
    ? { 'dbus-daemon': 'dbus-daemon', 'gnome-keyring-daemon': 'gnome-keyring' }
    : {}

/** Gives what is started from now on a key store, without which no session is kept. */
export async function openKeyStore(folder) {
  if (platform !== 'linux') return
  const options = ['--session', '--nofork', '--print-address']
  const bus = spawn('dbus-daemon', options, { stdio: ['ignore', 'pipe', 'ignore'] })
  const [address] = await once(bus.stdout, 'data')
  env.DBUS_SESSION_BUS_ADDRESS = address.toString().trim()
  // One of its own keeps the keys of whoever measures out of it. It ends with the bus.
  env.XDG_DATA_HOME = join(folder, 'keys')
  spawnSync('gnome-keyring-daemon', ['--unlock', '--components=secrets'], {
    input: 'bench',
    stdio: ['pipe', 'ignore', 'ignore'],
  })
  process.on('exit', () => bus.kill())
  bus.unref()
  bus.stdout.unref()
}
