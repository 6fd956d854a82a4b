import { createHash } from 'node:crypto'
import { connect, createServer, type Socket } from 'node:net'
import { resolve } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { ComputerError } from './computer-error.ts'

/** The first instance's immediate answer, and what it adds once its window is in front. */
const HERE = 'here'
const SHOWN = ', shown'
const TRIES = 20
/** Windows reserves ports in blocks of a hundred, so the next try skips a whole block. */
const PORT_STEP = 100
/** A closing instance usually ends within one or two of these waits. */
const RETRY_MS = 250

/**
 * Makes sure that only one instance uses a data folder, by listening on a port that is derived from
 * the folder's path. Unlike a lock file, the port is released by the system even after a crash.
 *
 * Resolves to false when another instance is running and its `onSecondStart` has brought its window
 * forward. Waits for an instance that is closing.
 */
export async function claimFolder(folder: string, onSecondStart: () => unknown) {
  let port = portFor(folder)
  // Different folders may map to the same port, including those of other users of this computer.
  const request = `activate ${hashOf(folder).toString('hex')}`
  for (let tries = 0; tries < TRIES; tries += 1) {
    if (await listen(port, request, onSecondStart)) return true
    const answer = await ask(port, request)
    if (answer === HERE + SHOWN) return false
    if (answer === HERE) await wait(RETRY_MS)
    // Any other answer comes from a different program that happens to use this port.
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
    // The window is closing, so the second start has to wait.
    asker.end()
  }
}

/** Sends the request to the port and resolves to the whole answer. */
function ask(port: number, request: string) {
  return new Promise<string>((settle) => {
    let said = ''
    const socket = connect(port, '127.0.0.1', () => socket.write(request))
    // The first instance may still be opening its window and gets more time. A different program
    // may never answer.
    socket.setTimeout(1000, () => said === HERE || socket.destroy())
    socket.on('data', (piece) => (said += piece))
    socket.on('error', () => {})
    socket.on('close', () => settle(said))
  })
}
