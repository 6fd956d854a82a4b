import type { ReactNode } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { Disclosure } from '../../kit/layout/disclosure.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Progress } from '../../kit/progress/progress.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { num } from '../../lib/figures.ts'
import type { DownloadEnd, Downloading, FileFailure } from './download-state.ts'
import { EXPORT_COPY } from './export-copy.ts'
import { TruncatedLine } from './export-setup.tsx'
import { LIBRARY_DOWNLOAD_PARALLEL } from './run-library-export.ts'

const COPY = EXPORT_COPY.progress

interface DownloadProgressProps {
  state: Downloading | DownloadEnd
  /** Also cancels an export that is still running. */
  onClose: () => void
}

/** The progress of an export, then its outcome. */
export function DownloadProgress({ state, onClose }: DownloadProgressProps) {
  const isRunning = state.phase === 'downloading'
  const folder = 'folder' in state ? state.folder : null
  return (
    <>
      <DialogHeader>
        <DialogTitle>{COPY.title}</DialogTitle>
        <DialogDescription>
          {folder ? COPY.into(folder, LIBRARY_DOWNLOAD_PARALLEL) : COPY.hint}
        </DialogDescription>
      </DialogHeader>
      <Outcome state={state} />
      {'truncated' in state && state.truncated && <TruncatedLine />}
      {'failed' in state && state.failed.length > 0 && (
        <LeftOut key={state.phase} failed={state.failed} open={!isRunning} />
      )}
      <DialogFooter>
        {isRunning && (
          <span className="flex-1 text-13 text-ink-3">
            {state.isWaiting ? COPY.waiting : COPY.stays}
          </span>
        )}
        <Button variant={isRunning ? 'secondary' : 'primary'} onClick={onClose}>
          {isRunning ? COPY.cancel : COPY.close}
        </Button>
      </DialogFooter>
    </>
  )
}

function Outcome({ state }: { state: Downloading | DownloadEnd }) {
  switch (state.phase) {
    case 'downloading':
      return (
        <div className="flex flex-col gap-3">
          <p className="flex items-baseline gap-2 text-14 text-ink-3">
            <span className="text-32 font-semibold text-ink-1 tabular-nums">{num(state.done)}</span>
            {COPY.of(state.total)}
          </p>
          <Progress size="lg" value={state.done} max={state.total} label={COPY.title} />
        </div>
      )
    case 'done':
      if (state.total > 0 && state.done === 0) {
        return <InlineError className="text-14">{COPY.noneSaved}</InlineError>
      }
      return (
        <EndLine icon={<Icon name="check-circle" size={28} className="text-green-text" />}>
          {state.total === 0 ? COPY.nothing : COPY.done(state.done)}
          {state.location && (
            <span className="block text-13 break-words text-ink-3">{state.location}</span>
          )}
        </EndLine>
      )
    case 'cancelled':
      return (
        <EndLine>
          {state.folder && state.total > 0 ? COPY.stopped(state.done, state.total) : COPY.cancelled}
        </EndLine>
      )
    case 'error':
      return <InlineError className="text-14">{state.message}</InlineError>
  }
}

const EndLine = ({ icon, children }: { icon?: ReactNode; children: ReactNode }) => (
  <div role="status" className="flex items-start gap-3 text-14 text-ink-1">
    {icon}
    <p className="min-w-0 pt-1">{children}</p>
  </div>
)

interface LeftOutProps {
  failed: readonly FileFailure[]
  open: boolean
}

const LeftOut = ({ failed, open }: LeftOutProps) => (
  <Disclosure icon="alert" tone="red" title={COPY.leftOut(failed.length)} defaultOpen={open}>
    <ul
      // The list scrolls from the fifth file on, so it must be focusable by keyboard.
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
      tabIndex={0}
      className="max-h-44 divide-y divide-line-1 overflow-y-auto *:py-[9px] *:first:pt-0 *:last:pb-0"
    >
      {failed.map(({ path, message }) => (
        <li key={path} className="break-words text-ink-3">
          <span className="text-ink-1">{path}</span> · {message}
        </li>
      ))}
    </ul>
  </Disclosure>
)
