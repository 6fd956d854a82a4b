import { createHash } from 'node:crypto'
import { connect, createServer, type Socket } from 'node:net'
import { resolve } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { ComputerError } from './computer-error.ts'

/** What the first start says at once, and what it adds when its window has come forward. */
const HERE = 'here'
const SHOWN = ', shown'
const TRIES = 20
/** Windows keeps ports for itself by the hundred. */
const PORT_STEP = 100
/** A window that is closing is gone after one or two of these. */
const RETRY_MS = 250

/**
 * Only one program may use a data folder. A port that follows from the folder's path is freed by
 * the system whatever happens to its owner, which a lock file is not.
 *
 * Resolves to false when another start of this program was there first and has brought its window
 * forward, which `onSecondStart` does. One that is just closing is waited for.
 */
export async function claimFolder(folder: string, onSecondStart: () => unknown) {
  let port = portFor(folder)
  // Other folders may share the port, also those of other people who use this computer.
  const request = `activate ${hashOf(folder).toString('hex')}`
  for (let tries = 0; tries < TRIES; tries += 1) {
    if (await listen(port, request, onSecondStart)) return true
    const answer = await ask(port, request)
    if (answer === HERE + SHOWN) return false
    if (answer === HERE) await wait(RETRY_MS)
    // Whoever gives another answer is somebody else who happens to use this port.
    else port += PORT_STEP
  }
  throw new ComputerError('The application is still closing. Start it again in a moment.')
}

const hashOf = (folder: string) => createHash('sha256').update(resolve(folder)).digest()

export const portFor = (folder: string) => 20_000 + (hashOf(folder).readUInt32BE() % 12_000)

function listen(port: number, request: string, onSecondStart: () => unknown) {
  return new Promise<boolean>((settle) => {
    const server = createServer((socket) => {
      socket.on('error', () => {})
      socket.once('data', (said) => {
        if (said.toString() === request) void comeForward(socket, onSecondStart)
        else socket.destroy()
      })
    })
    server.on('error', () => settle(false))
    server.listen(port, '127.0.0.1', () => settle(true))
    server.unref()
  })
}

async function comeForward(asker: Socket, onSecondStart: () => unknown) {
  asker.write(HERE)
  try {
    await onSecondStart()
    asker.end(SHOWN)
  } catch {
    // The window is closing.
    asker.end()
  }
}

/** All that is said at this port. */
function ask(port: number, request: string) {
  return new Promise<string>((settle) => {
    let said = ''
    const socket = connect(port, '127.0.0.1', () => socket.write(request))
    // The first start may still be opening its window; a foreign program may wait for more.
    socket.setTimeout(1000, () => said === HERE || socket.destroy())
    socket.on('data', (piece) => (said += piece))
    socket.on('error', () => {})
    socket.on('close', () => settle(said))
  })
}
