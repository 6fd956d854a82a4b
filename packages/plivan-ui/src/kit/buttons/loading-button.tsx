import type { ReactNode } from 'react'
import { LoadingSpinner } from '../progress/spinner.tsx'

type LoadingButtonProps = { isLoading: boolean; loadingText?: ReactNode; children: ReactNode }

/** The content of a button, with a spinner while its action runs. The caller disables the button. */
export const LoadingButton = ({ isLoading, loadingText, children }: LoadingButtonProps) =>
  isLoading ? (
    <span className="inline-flex items-center gap-2">
      <LoadingSpinner size="sm" tone="current" />
      {loadingText}
    </span>
  ) : (
    children
  )
