import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useEffect, useEffectEvent } from 'react'
import { currentLink, loginEndOf } from './meta-login.ts'
import type { MetaRefusal } from './meta-return.ts'

/** Also asks by itself, since the browser may stand beside the window. */
const ASK_EVERY_MS = 4000

export interface BrowserLogin {
  /** Null on a server that does not name its logins. Then only the finished link tells. */
  attempt: string | null
  /** When the shop's link was made before, if it had one. */
  before?: string
}

export interface LoginEnds {
  onAssets: (login: { attempt: string; assets: MetaLoginAssets }) => void
  onConnected: (link: MetaLoginConnection) => void
  onRefused: (refusal: MetaRefusal) => void
}

/** Watches a login in the browser until it ends there. */
export function useBrowserLogin(login: BrowserLogin | undefined, ends: LoginEnds) {
  const ask = useEffectEvent(async ({ attempt, before }: BrowserLogin, signal: AbortSignal) => {
    if (attempt === null) {
      const link = await currentLink()
      if (!signal.aborted && link && link.connectedAt !== before) ends.onConnected(link)
      return
    }
    const end = await loginEndOf(attempt, signal)
    if (signal.aborted || end === 'waiting') return
    if ('assets' in end) ends.onAssets({ attempt, ...end })
    else ends.onRefused(end.refusal)
  })

  useEffect(() => {
    if (!login) return
    const leaving = new AbortController()
    const again = () => void ask(login, leaving.signal)
    again()
    addEventListener('focus', again)
    const timer = setInterval(again, ASK_EVERY_MS)
    return () => {
      leaving.abort()
      removeEventListener('focus', again)
      clearInterval(timer)
    }
  }, [login])
}
