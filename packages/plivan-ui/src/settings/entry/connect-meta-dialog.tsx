import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useState } from 'react'
import { Dialog, DialogContent, focusDialog } from '../../kit/layers/dialog.tsx'
import { cn } from '../../lib/cn.ts'
import { ChooseAssets } from '../connections/choose-assets.tsx'
import { keepMetaLink } from '../connections/meta-link-store.ts'
import { MetaLoginStart } from '../connections/meta-login-start.tsx'
import type { MetaRefusal } from '../connections/meta-return.ts'

export interface ConnectMetaProps {
  /** A login that was started earlier and may be complete. */
  attempt?: string
  refusal?: MetaRefusal
  onClose: () => void
  onConnected: (link: MetaLoginConnection) => void
}

/**
 * Connects the shop with Meta: after a login in the browser, the operator chooses the assets to
 * use.
 */
export const ConnectMetaDialog = ({ open, ...flow }: ConnectMetaProps & { open: boolean }) => (
  <Dialog open={open} onOpenChange={(next) => !next && flow.onClose()}>
    {open && <Flow {...flow} />}
  </Dialog>
)

/** Mounted only while the dialog is open, so that each opening starts afresh. */
function Flow({ attempt, refusal, onClose, onConnected }: ConnectMetaProps) {
  const [login, setLogin] = useState<{ attempt: string; assets: MetaLoginAssets }>()
  function connected(link: MetaLoginConnection) {
    keepMetaLink(link)
    onConnected(link)
  }
  return (
    <DialogContent
      size={login ? 'md' : 'sm'}
      onOpenAutoFocus={focusDialog}
      // The login is in the browser, and the click back into the window must not close the dialog.
      onInteractOutside={(event) => event.preventDefault()}
      className={cn(login && 'max-w-180')}
    >
      {login ? (
        <ChooseAssets {...login} onCancel={onClose} onConnected={connected} />
      ) : (
        <MetaLoginStart
          attempt={attempt}
          refusal={refusal}
          onAssets={setLogin}
          onConnected={connected}
        />
      )}
    </DialogContent>
  )
}
