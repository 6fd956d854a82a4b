import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useEffect, useEffectEvent } from 'react'
import { fetchLiveMetaLink, fetchLoginEnd } from './meta-login.ts'
import type { MetaRefusal } from './meta-return.ts'

/** Polls as well, because a browser beside the window may cause no focus event. */
const ASK_EVERY_MS = 4000

export interface BrowserLogin {
  /**
   * Null if the server gives its logins no id. Then only a new link shows that the login is
   * finished.
   */
  attempt: string | null
  /** When the shop's former link was made, if it had one. */
  before?: string
}

export interface LoginHandlers {
  onAssets: (login: { attempt: string; assets: MetaLoginAssets }) => void
  onConnected: (link: MetaLoginConnection) => void
  onRefused: (refusal: MetaRefusal) => void
}

/** Watches a login in the browser until it ends there. */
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
