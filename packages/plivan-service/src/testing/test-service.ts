import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { DesktopSession } from '@plivan/contract/records/session.ts'
import { onTestFinished } from 'vitest'
import { DEMO_PASSWORD } from '../accounts/demo-accounts.ts'
import type { OpenHidden } from '../films/hidden-browser.ts'
import { createService } from '../service.ts'
import { openSession } from '../session/account-session.ts'
import { shiftJournalToNow } from './shift-journal-to-now.ts'

/** The first records of this worker's first service. Later services start with a copy. */
let first: { journal: string; madeAt: number } | undefined

/** Starts a service with its first records, in a new folder unless one is given. */
export async function startTestService(
  folder = temporaryFolder(),
  openHidden?: OpenHidden,
  now?: () => number,
) {
  const journal = join(folder, 'service.jsonl')
  // Another date may lead to other first records, and a service that draws films changes them.
  const isUsual = !now && !openHidden && !existsSync(journal)
  if (isUsual && first) writeFileSync(journal, shiftJournalToNow(first.journal, first.madeAt))
  const running = await createService({ dataDir: folder, seed: 'test', openHidden, now })
  if (isUsual) first ??= { journal: readFileSync(journal, 'utf8'), madeAt: Date.now() }
  let stopped: Promise<void> | undefined
  const stop = () => (stopped ??= running.stop())
  onTestFinished(stop)

  async function post(path: string, body: unknown = {}, token = '', method = 'POST') {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` }
    const init = { method, headers, body: JSON.stringify(body) }
    const answer = await fetch(running.url + path, init)
    const text = await answer.text()
    return text && JSON.parse(text)
  }

  /** Calls an operation of the account interface. Returns its data or the refusal's reason. */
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
    /** Opens a session for any account, also for one without a password. */
    signInAs(accountId: string) {
      const { service } = running
      return service.store.commit((change) => openSession(service, change, accountId)).token
    },
    /** Signs in to a demo account and returns the session token. */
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
