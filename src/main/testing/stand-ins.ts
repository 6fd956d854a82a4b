import { mkdtemp, rm } from 'node:fs/promises'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { onTestFinished } from 'vitest'
import type { Log } from '../log.ts'

/** Starts a local HTTP server that closes when the test ends. */
export async function serve(
  answer: (request: IncomingMessage, response: ServerResponse) => unknown,
) {
  const server = createServer((request, response) => void answer(request, response))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => {
    server.closeAllConnections()
    server.close()
  })
  const address = server.address()
  return `http://127.0.0.1:${typeof address === 'object' ? address?.port : address}`
}

export function sendJson(response: ServerResponse, status: number, body: unknown, headers = {}) {
  response.writeHead(status, { 'content-type': 'application/json', ...headers })
  response.end(JSON.stringify(body))
}

export async function readText(request: IncomingMessage) {
  let text = ''
  for await (const piece of request) text += piece
  return text
}

/** A log that keeps its entries in memory, one string for each. */
export function memoryLog() {
  const lines: string[] = []
  const keep = (message: string, fields = {}) => void lines.push(message + JSON.stringify(fields))
  const log: Log = { info: keep, warn: keep, error: keep }
  return { log, lines }
}

export async function newFolder() {
  const folder = await mkdtemp(join(tmpdir(), 'h2-'))
  onTestFinished(() => rm(folder, { recursive: true, force: true }))
  return folder
}
