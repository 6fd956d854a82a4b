import { createServer, type IncomingMessage } from 'node:http'
import { gunzipSync } from 'node:zlib'

/** Stands in for the outside analytics services, and keeps what they receive. */
export async function openCollector(answers: 'sense' | 'nonsense' | 'silence' = 'sense') {
  const received: { path: string; text: string }[] = []
  const server = createServer((request, response) => {
    const { method, url = '', headers } = request
    if (method === 'POST') {
      void textOf(request).then((text) => received.push({ path: url, text }))
    }
    if (answers === 'silence') return
    response.writeHead(200, {
      'access-control-allow-origin': headers.origin ?? '*',
      'access-control-allow-credentials': 'true',
      'access-control-allow-headers': headers['access-control-request-headers'] ?? '*',
      'content-type': 'application/json',
    })
    const answer = url.endsWith('/start') ? startedRecording() : { status: 1 }
    response.end(answers === 'nonsense' ? '<html>' : JSON.stringify(answer))
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const address = server.address()
  const port = typeof address === 'object' ? address?.port : undefined

  return {
    url: `http://127.0.0.1:${port}`,
    received,
    close() {
      server.closeAllConnections()
      server.close()
    },
  }
}

const startedRecording = () => ({
  token: 'token',
  userUUID: 'user',
  sessionID: '1',
  projectID: '1',
  startTimestamp: Date.now(),
  delay: 0,
  beaconSizeLimit: 1_000_000,
  compressionThreshold: 1_000_000_000,
})

async function textOf(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  const body = Buffer.concat(chunks)
  return (body.subarray(0, 2).toString('hex') === '1f8b' ? gunzipSync(body) : body).toString()
}
