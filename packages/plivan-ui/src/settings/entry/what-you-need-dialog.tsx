import { Button } from '../../kit/buttons/button.tsx'
import { DialogBody, DialogClose, DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'

const COPY = {
  title: 'What you need',
  sub: 'Most shops have all of it already.',
  items: [
    'A Facebook account that may manage your ads',
    'A Facebook Page for your shop',
    'An ad account with a way to pay',
  ],
  note: 'If something is missing, Meta helps you make it on the way.',
  close: 'Close',
  connect: 'Connect Meta',
}

interface WhatYouNeedDialogProps {
  open: boolean
  onClose: () => void
  onConnect: () => void
}

/** Lists what a shop needs at Meta before it can connect. */
export const WhatYouNeedDialog = ({ onConnect, ...dialog }: WhatYouNeedDialogProps) => (
  <TitledDialog
    {...dialog}
    size="sm"
    title={COPY.title}
    sub={COPY.sub}
    onOpenAutoFocus={focusDialog}
  >
    <DialogBody className="gap-4">
      <ol className="flex flex-col gap-2.5">
        {COPY.items.map((item, place) => (
          <li key={item} className="flex items-center gap-3 text-14">
            <span className="flex size-6 items-center justify-center rounded-pill bg-glass-2 text-12 font-semibold text-ink-2">
              {place + 1}
            </span>
            {item}
          </li>
        ))}
      </ol>
      <p className="text-13 text-ink-3">{COPY.note}</p>
    </DialogBody>
    <DialogFooter>
      <DialogClose asChild>
        <Button variant="ghost">{COPY.close}</Button>
      </DialogClose>
      <DialogClose asChild>
        <Button variant="primary" onClick={onConnect}>
          <Icon name="meta" />
          {COPY.connect}
        </Button>
      </DialogClose>
    </DialogFooter>
  </TitledDialog>
)
