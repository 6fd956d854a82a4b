import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { DesktopSession } from '@plivan/contract/records/session.ts'
import { onTestFinished } from 'vitest'
import { DEMO_PASSWORD } from '../accounts/demo-accounts.ts'
import { createService } from '../service.ts'

/** A service with its first records and, unless one is given, a folder of its own. */
export async function startTestService(folder = temporaryFolder()) {
  const running = await createService({ dataDir: folder, seed: 'test' })
  let stopped: Promise<void> | undefined
  const stop = () => (stopped ??= running.stop())
  onTestFinished(stop)

  async function post(path: string, body: unknown = {}, token = '') {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` }
    const init = { method: 'POST', headers, body: JSON.stringify(body) }
    const answer = await fetch(running.url + path, init)
    const text = await answer.text()
    return text && JSON.parse(text)
  }

  /** One operation of the maker's account interface: its data, or the reason of the refusal. */
  async function ask(field: string, variables: unknown) {
    const { data, errors } = await post('/graphql', { query: `{ ${field} }`, variables })
    return data ? data[field] : errors[0].extensions
  }

  async function tokenFor(upstreamToken: string) {
    const session: DesktopSession = await post('/auth/desktop/session', { upstreamToken })
    return session.sessionToken
  }

  return {
    ...running,
    stop,
    post,
    ask,
    tokenFor,
    control: (path: string, body?: unknown) => post(`/control/${path}`, body),
    get: (path: string, token = '', headers = {}) =>
      fetch(running.url + path, { headers: { authorization: `Bearer ${token}`, ...headers } }),
    /** The session token of a ready account. */
    async signIn(email = 'paying@mail.example') {
      const input = { email, password: DEMO_PASSWORD }
      return tokenFor((await ask('loginWithPassword', { input })).token)
    },
  }
}

export function temporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'plivan-service-'))
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }))
  return folder
}
