import { useEffect, useState } from 'react'
import { resultOf } from '../../core/actions/action-result.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogBody, DialogClose, DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { copyText } from '../../lib/copy-text.ts'
import { monthDay } from '../../lib/dates.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { reloadConnections } from '../entry/connections.ts'
import { LoadError } from '../parts/load-error.tsx'
import { CONNECTIONS_COPY } from './connections-copy.ts'
import { readStorefront, rotateStorefrontKey, useStorefrontStore } from './storefront.ts'

const COPY = CONNECTIONS_COPY.install

interface InstallDialogProps {
  open: boolean
  onClose: () => void
}

/** Leads to the sign-up form on the shop's own website. */
export const InstallDialog = (props: InstallDialogProps) => (
  <TitledDialog {...props} title={COPY.title} sub={COPY.sub} onOpenAutoFocus={focusDialog}>
    <Installation />
  </TitledDialog>
)

function Installation() {
  const { storefront, status, error } = useStorefrontStore()
  const [copied, setCopied] = useState(false)
  const [rotating, setRotating] = useState(false)
  useEffect(() => void readStorefront(), [])

  async function look() {
    await readStorefront()
    await reloadConnections()
  }

  async function rotate() {
    setRotating(true)
    const result = await resultOf(rotateStorefrontKey())
    setRotating(false)
    setCopied(false)
    if (result.ok) toast.success(COPY.rotated)
    else if ('error' in result) showFailure(result.error, 'storefront_rotate', COPY.rotateFailed)
  }

  if (!storefront) {
    return status === 'error' ? (
      <LoadError message={error ?? COPY.loadFailed} onRetry={() => void readStorefront()} />
    ) : (
      <Skeleton className="h-40" />
    )
  }
  const { installSnippet = '', installedAt } = storefront
  return (
    <>
      <DialogBody className="gap-3">
        <p className="text-14">{COPY.how}</p>
        <div className="flex items-start gap-2 rounded-md bg-glass-1 p-3 inset-shadow-edge">
          <code className="min-w-0 flex-1 font-mono text-12 break-all select-all">
            {installSnippet}
          </code>
          <Button
            size="sm"
            onClick={() => void copyText(installSnippet ?? '').then(setCopied)}
            className="min-w-22"
          >
            <Icon name={copied ? 'check' : 'copy'} />
            {copied ? COPY.copied : COPY.copy}
          </Button>
        </div>
        <output className="flex items-center gap-2 text-13 text-ink-3">
          <Icon name={installedAt ? 'check-circle' : 'clock'} size={16} />
          {installedAt ? COPY.installed(monthDay(new Date(installedAt))) : COPY.waiting}
          {!installedAt && (
            <Button variant="link" size="sm" onClick={() => void look()}>
              {COPY.look}
            </Button>
          )}
        </output>
      </DialogBody>
      <DialogFooter>
        <Button variant="ghost" disabled={rotating} onClick={() => void rotate()}>
          {COPY.rotate}
        </Button>
        <DialogClose asChild>
          <Button variant="primary">{COPY.close}</Button>
        </DialogClose>
      </DialogFooter>
    </>
  )
}
