import { spawn } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { get } from 'node:http'
import { createServer } from 'node:net'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { makeFolder, projectFolder, stop } from './project.mjs'

const DATA = join(projectFolder, '.data')
const ADDRESS = join(DATA, 'service-address')

/**
 * Starts the local service that stands in for the maker's servers, or uses one that is already
 * running, because two would overwrite each other's data. The returned address is final, but the
 * service starts to listen there only shortly afterwards.
 */
export async function startDemoService({ onFirstMail } = {}) {
  const running = existsSync(ADDRESS) && readFileSync(ADDRESS, 'utf8')
  if (running && (await answers(running))) return { url: running, end() {} }

  makeFolder('.data')
  const port = await freePort()
  const url = `http://127.0.0.1:${port}`
  const program = join(projectFolder, 'dist/service/main.js')
  const options = ['--data', join(DATA, 'service'), '--port', port]
  let service
  function run() {
    service = spawn(process.execPath, [program, ...options], {
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    service.on('exit', (code, signal) => {
      if (code) stop('The demo service has stopped because of an error.')
      // Killed by hand or by a system short of memory. No data is lost, so the service is
      // restarted.
      if (signal === 'SIGKILL') run()
    })
    // The first line repeats the address. Each later line is a mail that a real server would have
    // sent.
    const lines = createInterface(service.stdout)
    lines.once('line', () => {
      lines.once('line', () => onFirstMail?.())
      lines.on('line', (line) => console.log(line))
    })
  }
  run()

  writeFileSync(ADDRESS, url)
  return { url, end: () => service.kill() }
}

export const answers = (url) =>
  new Promise((resolve) => {
    const request = get(`${url}/mail`, (answer) => {
      answer.resume()
      resolve(answer.statusCode === 200)
    })
    request.on('error', () => resolve(false))
  })

const freePort = () =>
  new Promise((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address()
      server.close(() => resolve(String(port)))
    })
  })
