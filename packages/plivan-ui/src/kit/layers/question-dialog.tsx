import type { ReactNode } from 'react'
import { Icon, type IconName } from '../look/icon.tsx'
import {
  AlertDialog,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogMedia,
  AlertDialogTitle,
} from './alert-dialog.tsx'

interface QuestionDialogProps {
  open: boolean
  icon?: IconName
  title: string
  /** Says what happens on confirmation. */
  sub: string
  /** Details, such as the names of the things to delete. */
  children?: ReactNode
  /** The label of the button that cancels. */
  cancel: string
  onCancel: () => void
  /** The `AlertDialogAction` that confirms. */
  action: ReactNode
}

/** Asks for confirmation before an action that cannot be undone. */
export const QuestionDialog = ({
  open,
  icon,
  title,
  sub,
  children,
  cancel,
  onCancel,
  action,
}: QuestionDialogProps) => (
  <AlertDialog open={open} onOpenChange={(next) => !next && onCancel()}>
    <AlertDialogContent>
      <AlertDialogHeader>
        {icon && (
          <AlertDialogMedia>
            <Icon name={icon} />
          </AlertDialogMedia>
        )}
        <AlertDialogTitle>{title}</AlertDialogTitle>
        <AlertDialogDescription>{sub}</AlertDialogDescription>
      </AlertDialogHeader>
      {children}
      <AlertDialogFooter>
        <AlertDialogCancel>{cancel}</AlertDialogCancel>
        {action}
      </AlertDialogFooter>
    </AlertDialogContent>
  </AlertDialog>
)
