import { usePlivan } from '../../core/store/plivan-store.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { Badge } from '../../kit/badge.tsx'

const { stream: COPY } = SHELL_COPY

/** Says when news from the server cannot arrive. Short gaps, as at the start, stay unseen. */
export function StreamStatus() {
  const stream = usePlivan((state) => state.stream)
  if (stream === 'open') return null
  return (
    <Badge
      shape="pill"
      title={COPY.title}
      data-stream={stream}
      className="mr-1 animate-fade-in [animation-delay:1.5s] max-lg:hidden"
    >
      {stream === 'connecting' ? COPY.connecting : COPY.offline}
    </Badge>
  )
}
