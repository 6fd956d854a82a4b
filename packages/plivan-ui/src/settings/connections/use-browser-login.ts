import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useEffect, useEffectEvent } from 'react'
import { fetchLiveMetaLink, fetchLoginEnd } from './meta-login.ts'
import type { MetaRefusal } from './meta-return.ts'

/** Polls in addition to the focus event, which may not fire if the browser is next to the window. */
const ASK_EVERY_MS = 4000

export interface BrowserLogin {
  /**
   * Null if the server does not assign ids to logins. Then only a new connection shows that the
   * login is complete.
   */
  attempt: string | null
  /** The time at which the shop's previous connection was made, if it had one. */
  before?: string
}

export interface LoginHandlers {
  onAssets: (login: { attempt: string; assets: MetaLoginAssets }) => void
  onConnected: (link: MetaLoginConnection) => void
  onRefused: (refusal: MetaRefusal) => void
}

/** Watches a login in the browser until it succeeds or fails. */
export function useBrowserLogin(login: BrowserLogin | undefined, ends: LoginHandlers) {
  const ask = useEffectEvent(async ({ attempt, before }: BrowserLogin, signal: AbortSignal) => {
    if (attempt === null) {
      const link = await fetchLiveMetaLink()
      if (!signal.aborted && link && link.connectedAt !== before) ends.onConnected(link)
      return
    }
    const end = await fetchLoginEnd(attempt, signal)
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
