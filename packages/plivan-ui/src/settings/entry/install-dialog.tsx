import type { Storefront } from '@plivan/contract/records/connections.ts'
import { useState } from 'react'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { AlertDialogAction } from '../../kit/layers/alert-dialog.tsx'
import { DialogBody, DialogClose, DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { QuestionDialog } from '../../kit/layers/question-dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { copyText } from '../../lib/copy-text.ts'
import { monthDay } from '../../lib/dates.ts'
import { formatRelativeTime } from '../../lib/format-time.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { LoadError } from '../parts/load-error.tsx'
import { reloadConnections } from './connections.ts'
import { STOREFRONT_COPY as COPY } from './storefront-copy.ts'
import { rotateStorefrontKey, useStorefront } from './storefront.ts'

interface InstallDialogProps {
  open: boolean
  onClose: () => void
}

/** Explains how to add the sign-up form to the shop's website. */
export const InstallDialog = (props: InstallDialogProps) => (
  <TitledDialog {...props} title={COPY.title} sub={COPY.sub} onOpenAutoFocus={focusDialog}>
    <Installation />
  </TitledDialog>
)

/** Busy while the key is being replaced. The line of code in the dialog may then be out of date. */
const rotating = createOneAtATime()

function Installation() {
  const { storefront, status, error, reload } = useStorefront()
  const isRotating = rotating.useIsRunning('key')
  const [asking, setAsking] = useState(false)

  if (!storefront) {
    return status === 'error' ? (
      <LoadError title={COPY.loadFailed} message={error} onRetry={() => void reload()} />
    ) : (
      <Skeleton className="h-40" />
    )
  }
  return (
    <>
      <DialogBody className="gap-3">
        {storefront.installSnippet ? (
          <InstallLine line={storefront.installSnippet} disabled={isRotating} />
        ) : (
          <p className="text-14">{COPY.noLine}</p>
        )}
        <InstallStatus
          {...storefront}
          onLook={() => void Promise.all([reload(), reloadConnections()])}
        />
      </DialogBody>
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{COPY.close}</Button>
        </DialogClose>
        <Button disabled={isRotating} onClick={() => setAsking(true)}>
          {COPY.rotate}
        </Button>
      </DialogFooter>
      <QuestionDialog
        open={asking}
        icon="refresh"
        title={COPY.confirm.title}
        sub={COPY.confirm.sub}
        cancel={COPY.confirm.cancel}
        onCancel={() => setAsking(false)}
        action={
          <AlertDialogAction
            variant="danger-solid"
            onClick={() => void rotating.run('key', rotate)}
          >
            {COPY.confirm.action}
          </AlertDialogAction>
        }
      />
    </>
  )
}

async function rotate() {
  const result = await rotateStorefrontKey()
  if (result.ok) toast.success(result.message)
  else if (result.why !== 'nothing') {
    showFailure(result.error, 'storefront_rotate', COPY.rotateFailed)
  }
}

const InstallLine = ({ line, disabled }: { line: string; disabled: boolean }) => (
  <>
    <p className="text-14">{COPY.how}</p>
    <div className="flex items-center gap-2">
      <Input
        readOnly
        disabled={disabled}
        aria-label={COPY.line}
        value={line}
        className="min-w-0 flex-1 font-mono text-12"
        onFocus={({ currentTarget }) => currentTarget.select()}
      />
      <Button disabled={disabled} onClick={() => void copyLine(line)}>
        <Icon name="copy" />
        {COPY.copy}
      </Button>
    </div>
  </>
)

async function copyLine(line: string) {
  if (await copyText(line)) toast.success(COPY.copied)
  else toast.error(COPY.copyFailed, { source: 'storefront_copy' })
}

type InstallStatusProps = Pick<Storefront, 'installedAt' | 'lastEventAt'> & { onLook: () => void }

/** Says since when the website contains the line of code, and when it last sent an event. */
function InstallStatus({ installedAt, lastEventAt, onLook }: InstallStatusProps) {
  const ago = lastEventAt && formatRelativeTime(lastEventAt)
  const since = installedAt && COPY.installed(monthDay(new Date(installedAt)))
  return (
    <output className="flex items-center gap-2 text-13 text-ink-3">
      <Icon
        name={since ? 'check-circle' : 'clock'}
        size={16}
        className={since ? 'text-green-text' : ''}
      />
      {since ? [since, ago && COPY.heard(ago)].filter(Boolean).join(' · ') : COPY.waiting}
      {!since && (
        <Button variant="link" size="sm" onClick={onLook}>
          {COPY.look}
        </Button>
      )}
    </output>
  )
}
