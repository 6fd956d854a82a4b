import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { request as ask, type IncomingMessage, type ServerResponse } from 'node:http'
import { connect } from 'node:net'
import { extname, join, normalize, sep } from 'node:path'
import type { Duplex } from 'node:stream'
import { pipeline } from 'node:stream/promises'

/** Serves the page's own files. */
export interface PageFiles {
  send: (request: IncomingMessage, response: ServerResponse) => void | Promise<void>
  upgrade?: (request: IncomingMessage, socket: Duplex, head: Buffer) => void
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
}

export function builtPage(folder: string): PageFiles {
  return {
    async send(request, response) {
      const path = pagePath(request.url ?? '/')
      const file = path && join(folder, path)
      const found = file && (await stat(file).catch(() => null))
      if (!found || !found.isFile()) {
        response.writeHead(404).end()
        return
      }
      response.writeHead(200, {
        'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
        'content-length': found.size,
        // Built files have a hash of their content in their name. A cached document would be shown
        // before the window is ready for calls.
        'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-store',
      })
      await pipeline(createReadStream(file), response)
    },
  }
}

/** The path of a URL's file, relative to the page's folder. Null when the URL is invalid. */
export function pagePath(url: string) {
  try {
    const { pathname } = new URL(url, 'http://page')
    // Windows writes paths with another separator.
    const path = normalize(decodeURIComponent(pathname)).replaceAll(sep, '/')
    return path === '/' ? '/index.html' : path
  } catch {
    return null
  }
}

/** Passes all requests on to the development server, so that the page keeps its usual origin. */
export function devServerPage(address: string): PageFiles {
  const { hostname, port, host } = new URL(address)
  return {
    send(request, response) {
      const headers = { ...request.headers, host }
      const forward = ask({ hostname, port, path: request.url, method: request.method, headers })
      forward.on('error', () => response.writeHead(502).end('The development server is off'))
      forward.on('response', (answer) => {
        const store = { ...answer.headers, 'cache-control': 'no-store' }
        response.writeHead(answer.statusCode ?? 502, store)
        answer.pipe(response)
      })
      request.pipe(forward)
    },
    upgrade(request, socket, head) {
      const upstream = connect(Number(port), hostname, () => {
        const lines = Object.entries({ ...request.headers, host }).map((pair) => pair.join(': '))
        upstream.write(`GET ${request.url} HTTP/1.1\r\n${lines.join('\r\n')}\r\n\r\n`)
        upstream.write(head)
        socket.pipe(upstream).pipe(socket)
      })
      upstream.on('error', () => socket.destroy())
      socket.on('error', () => upstream.destroy())
    },
  }
}
