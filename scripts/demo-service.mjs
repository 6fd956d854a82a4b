import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { projectFolder, stop } from './project.mjs'

const DATA = join(projectFolder, '.data')
const ADDRESS = join(DATA, 'service-address')

/** Plays the maker's servers on this machine. Two at once would spoil each other's data. */
export async function startDemoService() {
  const running = existsSync(ADDRESS) && readFileSync(ADDRESS, 'utf8')
  if (running && (await answers(running))) return { url: running, end() {} }

  const program = join(projectFolder, 'dist/service/main.js')
  const options = ['--data', join(DATA, 'service'), '--port', '0']
  const service = spawn(process.execPath, [program, ...options], {
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const lines = createInterface(service.stdout)
  const first = await new Promise((resolve) => {
    lines.once('line', resolve)
    lines.once('close', resolve)
  })
  if (!first) stop('The demo service could not start.')
  // Later lines are for the operator, such as the codes of sign-in mails.
  lines.on('line', (line) => console.log(line))

  const { url } = JSON.parse(first)
  mkdirSync(DATA, { recursive: true })
  writeFileSync(ADDRESS, url)
  return { url, end: () => service.kill() }
}

const answers = (url) =>
  fetch(`${url}/mail`).then(
    (answer) => answer.ok,
    () => false,
  )
