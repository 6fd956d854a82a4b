import { createHash } from 'node:crypto'
import { connect, createServer } from 'node:net'
import { resolve } from 'node:path'

const ACTIVATE = 'activate'
const OK = 'ok'
const TRIES = 20

/**
 * Only one program may use a data folder. A port that follows from the folder's path is freed by
 * the system whatever happens to its owner, which a lock file is not.
 *
 * Resolves to false when another start of this program was there first; it has then been told.
 */
export async function claimFolder(folder: string, onSecondStart: () => void) {
  const first = portFor(folder)
  for (let port = first; port < first + TRIES; port += 1) {
    if (await listen(port, onSecondStart)) return true
    // Whoever gives another answer is a foreign program that happens to use this port.
    if (await activate(port)) return false
  }
  throw new Error('Too many ports of this computer are taken.')
}

export function portFor(folder: string) {
  const hash = createHash('sha256').update(resolve(folder)).digest()
  return 20_000 + (hash.readUInt32BE() % 12_000)
}

function listen(port: number, onSecondStart: () => void) {
  return new Promise<boolean>((settle) => {
    const server = createServer((socket) => {
      socket.on('error', () => {})
      socket.once('data', (said) => {
        if (said.toString() !== ACTIVATE) return void socket.destroy()
        socket.end(OK)
        onSecondStart()
      })
    })
    server.on('error', () => settle(false))
    server.listen(port, '127.0.0.1', () => settle(true))
    server.unref()
  })
}

function activate(port: number) {
  return new Promise<boolean>((settle) => {
    const socket = connect(port, '127.0.0.1', () => socket.write(ACTIVATE))
    socket.setTimeout(1000, () => socket.destroy())
    socket.once('data', (said) => {
      settle(said.toString() === OK)
      socket.destroy()
    })
    socket.on('error', () => settle(false))
    socket.on('close', () => settle(false))
  })
}
