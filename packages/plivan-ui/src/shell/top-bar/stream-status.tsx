import { useEffect, useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'

const { stream: COPY } = SHELL_COPY

/** Shorter interruptions, such as the one at startup, are not shown. */
const GAP_MS = 3000

/** Shows that the connection for live events is lost. */
export function StreamStatus() {
  const stream = usePlivan((state) => state.stream)
  const isAway = stream !== 'open'
  const [lasts, setLasts] = useState(false)
  useEffect(() => {
    if (!isAway) return
    const timer = setTimeout(() => setLasts(true), GAP_MS)
    return () => {
      clearTimeout(timer)
      setLasts(false)
    }
  }, [isAway])

  if (!isAway || !lasts) return null
  return (
    <Badge
      shape="pill"
      title={COPY.title}
      data-stream={stream}
      className="mr-1 animate-fade-in max-lg:hidden"
    >
      {/* In narrower windows only the icon is shown, because the pill's counts need the room. */}
      <Icon name="refresh" className="xl:hidden" />
      <span className="max-xl:sr-only">
        {stream === 'connecting' ? COPY.connecting : COPY.offline}
      </span>
    </Badge>
  )
}
