import { useEffect, useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { PIECES_COPY } from '../../kit/copy/pieces-copy.ts'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { loadArchivedOf, useArchivedStore } from '../../work/archive/archived-chats.ts'
import { ArchivedChatRow } from './archived-row.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { useRowWalk } from './row-walk.ts'
import { RowsLoading } from './rows-loading.tsx'

const COPY = CHAT_COPY.side.archived

interface ArchivedFolderProps {
  activeId: string | null
  /** The colleague whose chats are shown, or undefined for the operator's own. */
  member: string | undefined
  onBack: () => void
}

/** Shows the archived chats in place of the others. */
export function ArchivedFolder({ activeId, member, onBack }: ArchivedFolderProps) {
  const back = useRef<HTMLButtonElement>(null)
  const { status, error, errorCode, chats } = useArchivedStore()
  useEffect(() => back.current?.focus(), [])
  const walk = useRowWalk(
    chats.map(({ id }) => id),
    activeId,
  )

  return (
    <>
      <Button
        ref={back}
        type="button"
        variant="ghost"
        size="sm"
        aria-description={COPY.back}
        onClick={onBack}
        className="mx-2.5 justify-start px-2.5 text-14 font-semibold text-ink-1"
      >
        <Icon name="arrow-left" />
        {status === 'ready' ? COPY.heading(chats.length) : COPY.row}
      </Button>
      <p className="px-5 pt-1 pb-3 text-12 text-ink-3">{COPY.note}</p>
      <div data-rows className="min-h-0 flex-1 overflow-y-auto px-2.5 pb-3">
        {(status === 'idle' || status === 'loading') && <RowsLoading label={COPY.loading} />}
        {status === 'error' && (
          <ErrorState
            title={COPY.loadFailed}
            message={error}
            code={errorCode}
            retryLabel={PIECES_COPY.notice.retry}
            onRetry={() => void loadArchivedOf(member, { force: true })}
          />
        )}
        {status === 'ready' && chats.length === 0 && (
          <p className="px-2.5 text-13 text-ink-3">{COPY.empty}</p>
        )}
        {status === 'ready' && chats.length > 0 && (
          <div {...walk.region}>
            <ul aria-label={COPY.row}>
              {chats.map((ticket) => (
                <li key={ticket.id} data-row={ticket.id}>
                  <ArchivedChatRow
                    ticket={ticket}
                    active={ticket.id === activeId}
                    tabIndex={ticket.id === walk.stop ? 0 : -1}
                    onRestored={(next) => (next?.isConnected ? next : back.current)?.focus()}
                  />
                </li>
              ))}
            </ul>
          </div>
        )}
      </div>
    </>
  )
}
