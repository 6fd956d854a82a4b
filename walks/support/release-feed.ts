import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { createServer, type ServerResponse } from 'node:http'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'

export type ReleaseFeed = Awaited<ReturnType<typeof serveFeed>>
type Spoil = (archive: string, response: ServerResponse) => void

/** Serves the maker's release feed as plain files. The archive can be damaged in transit. */
export async function serveFeed() {
  let folder = ''
  let spoil: Spoil | null = null

  const server = createServer((request, response) => {
    const path = join(folder, request.url ?? '')
    if (spoil && path.endsWith('.gz')) spoil(path, response)
    else void send(path, response)
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const address = server.address()

  return {
    url: `http://127.0.0.1:${typeof address === 'object' ? address?.port : address}`,
    publish(release: string, how: Spoil | null = null) {
      folder = release
      spoil = how
    },
    close() {
      server.closeAllConnections()
      server.close()
    },
  }
}

async function send(path: string, response: ServerResponse) {
  const found = await stat(path).catch(() => null)
  response.writeHead(found ? 200 : 404)
  if (found) await pipeline(createReadStream(path), response).catch(() => {})
  else response.end()
}

/** The connection ends in the middle of the archive. */
export const cutOff: Spoil = (archive, response) => {
  response.writeHead(200, { 'content-length': 1_000_000 })
  createReadStream(archive, { end: 300_000 })
    .on('end', () => response.destroy())
    .pipe(response, { end: false })
}

/** Adds one wrong byte to the end of the archive, which still unpacks. */
export const damage: Spoil = (archive, response) => {
  createReadStream(archive)
    .on('end', () => response.end('!'))
    .pipe(response, { end: false })
}
