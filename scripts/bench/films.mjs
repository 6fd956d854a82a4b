/** Measures how long it takes to render text into a film, from the request to the finished file. */
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { startService } from './open-application.mjs'
import { print } from './print.mjs'
import { signIn } from './sign-in.mjs'

/** The service renders nothing for this long after its start, so that the application can load. */
const QUIET_MS = 9000
const STEP_MS = 100

const folder = await mkdtemp(join(tmpdir(), 'zorvel-bench-films-'))
const { service, url } = await startService(folder)
const token = await signIn(url)
// Finishes the films that were queued at the start, which would otherwise be rendered first.
await fetch(`${url}/control/library/text`, { method: 'POST', body: '{"status":"ready"}' })
await wait(QUIET_MS)

const { items } = await ask('/api/library/assets?adsOnly=false&first=100')
const text = items.find(({ textVersion }) => textVersion?.status === 'failed')
const started = performance.now()
await ask(`/api/library/assets/${text.id}/text-versions/retry`, { method: 'POST' })
let drawn
do {
  await wait(STEP_MS)
  drawn = await ask(`/api/library/assets/${text.id}`)
} while (drawn.textVersion.status === 'rendering')

const { textVersion, durationMs, width, height } = drawn
const taken = `${((performance.now() - started) / 1000).toFixed(1)} s`
if (textVersion.status === 'ready') {
  print(`A film of ${durationMs / 1000} s, ${width} × ${height}`, taken)
} else {
  print(`No film: ${textVersion.error}`, taken)
  process.exitCode = 1
}
service.kill()
await once(service, 'exit')
await rm(folder, { recursive: true, force: true })

async function ask(path, init = {}) {
  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  return (await fetch(url + path, { ...init, headers })).json()
}
