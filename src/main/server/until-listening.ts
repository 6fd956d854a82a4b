import { connect } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'

const RETRY_MS = 10
const GIVE_UP_MS = 10_000

/** Settles when a server listens at the address, or when the time limit is reached. */
export async function untilListening(address: string) {
  const { hostname, port } = new URL(address)
  const end = Date.now() + GIVE_UP_MS
  while (!(await listens(Number(port), hostname)) && Date.now() < end) await wait(RETRY_MS)
}

function listens(port: number, host: string) {
  return new Promise<boolean>((resolve) => {
    const socket = connect(port, host, () => {
      socket.destroy()
      resolve(true)
    })
    socket.on('error', () => resolve(false))
  })
}
