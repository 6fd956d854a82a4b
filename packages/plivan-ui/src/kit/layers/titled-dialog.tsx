import type { ComponentProps, ReactNode } from 'react'
import { Dialog, DialogContent, DialogDescription, DialogHeader, DialogTitle } from './dialog.tsx'

type TitledDialogProps = Omit<ComponentProps<typeof DialogContent>, 'title'> & {
  open: boolean
  title: ReactNode
  /** Explains the dialog in a sentence or two. */
  sub: ReactNode
  /** Called on Escape, the close button or a press outside the dialog. */
  onClose: () => void
}

/** The standard dialog: a title, a short explanation and the content. */
export const TitledDialog = ({
  open,
  title,
  sub,
  onClose,
  children,
  ...content
}: TitledDialogProps) => (
  <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
    <DialogContent {...content}>
      <DialogHeader>
        <DialogTitle>{title}</DialogTitle>
        <DialogDescription>{sub}</DialogDescription>
      </DialogHeader>
      {children}
    </DialogContent>
  </Dialog>
)
