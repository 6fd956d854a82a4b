import { useEffect, useState } from 'react'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { openInBrowser } from '../../core/transport/browser-pages.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SocialMark } from '../../kit/look/marks.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { META_COPY } from './meta-copy.ts'
import { MetaDialogHead } from './meta-dialog-head.tsx'
import { fetchLiveMetaLink, flowFailed, loginRefused } from './meta-login.ts'
import type { MetaRefusal } from './meta-return.ts'
import { type BrowserLogin, type LoginHandlers, useBrowserLogin } from './use-browser-login.ts'

const COPY = META_COPY.connect

type MetaLoginStartProps = Omit<LoginHandlers, 'onRefused'> & {
  /** A login that was started earlier and may be complete. */
  attempt?: string
  refusal?: MetaRefusal
}

/** Explains what the shop gets from the connection and opens the login in the browser. */
export function MetaLoginStart({ attempt, refusal, ...ends }: MetaLoginStartProps) {
  const [login, setLogin] = useState<BrowserLogin | undefined>(attempt ? { attempt } : undefined)
  const [url, setUrl] = useState<string>()
  const [starting, setStarting] = useState(false)
  const [message, setMessage] = useState<string | undefined>(refusal && refusalWords(refusal))
  const isShown = useMountedRef()

  function refused(end: MetaRefusal) {
    loginRefused(end)
    setLogin(undefined)
    setMessage(refusalWords(end))
  }
  useBrowserLogin(login, { ...ends, onRefused: refused })
  useEffect(() => {
    if (refusal) loginRefused(refusal)
    // Reports a refusal once, not on every render.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [refusal?.kind, refusal?.reason])

  async function start() {
    setStarting(true)
    setMessage(undefined)
    try {
      const before = (await fetchLiveMetaLink())?.connectedAt
      const started = await api.meta.loginStart()
      track('connection_flow_continue_clicked', { ok: true })
      // If the dialog was closed in the meantime, nothing would handle the login.
      if (!isShown.current) return
      setUrl(started.url)
      setLogin({ attempt: started.attempt ?? null, before })
      void openInBrowser(started.url)
    } catch (error) {
      const code = errorCodeOf(error)
      track('connection_flow_continue_clicked', { ok: false, error_code: code })
      flowFailed('start', code)
      setMessage(errorMessage(error, COPY.startFailed))
    }
    setStarting(false)
  }

  return (
    <>
      <MetaDialogHead title={COPY.title} sub={COPY.sub} />
      <ul className="flex flex-col gap-3.5">
        {COPY.points.map(({ icon, title, sub }) => (
          <li key={icon} className="flex items-center gap-3">
            <TileIcon size={32}>
              <Icon name={icon} />
            </TileIcon>
            <div>
              <div className="text-14 font-medium">{title}</div>
              <div className="text-13 text-ink-3">{sub}</div>
            </div>
          </li>
        ))}
      </ul>
      {message && (
        <p role="alert" className="flex items-center gap-2 text-13 text-amber-text">
          <Icon name="alert" size={16} />
          {message}
        </p>
      )}
      {login ? (
        <Waiting url={url} onCancel={() => setLogin(undefined)} />
      ) : (
        <div className="flex flex-col gap-3 text-center">
          <Button
            variant="primary"
            size="lg"
            block
            disabled={starting}
            onClick={() => void start()}
          >
            {starting ? (
              <Spinner tone="current" />
            ) : (
              <SocialMark name="facebook-on-blue" size={20} />
            )}
            {message ? COPY.again : COPY.go}
          </Button>
          <p className="text-13 text-ink-3">{COPY.opens}</p>
        </div>
      )}
    </>
  )
}

const refusalWords = ({ kind, message }: MetaRefusal) =>
  message ?? (kind === 'denied' ? COPY.denied : COPY.ended)

/** Without a URL, the login was started elsewhere and only its result is awaited. */
const Waiting = ({ url, onCancel }: { url?: string; onCancel: () => void }) =>
  url ? (
    <BrowserWait url={url} title={COPY.inBrowser} note={COPY.inBrowserNote} onCancel={onCancel} />
  ) : (
    <output className="flex h-11 items-center justify-center gap-2.5 text-14 text-ink-3">
      <Spinner />
      {COPY.reading}
    </output>
  )
