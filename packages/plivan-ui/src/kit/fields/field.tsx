import { type ComponentProps, type ReactNode, useId } from 'react'
import { cn } from '../../lib/cn.ts'
import { InlineError } from '../text/inline-error.tsx'
import { FieldMarksContext } from './field-marks.ts'
import { Label } from './label.tsx'

type FieldProps = ComponentProps<'div'> & {
  label?: ReactNode
  /** The id of the labelled control. */
  htmlFor?: string
  help?: ReactNode
  /** Shown instead of the help. */
  error?: ReactNode
}

export function Field({ label, htmlFor, help, error, className, children, ...rest }: FieldProps) {
  const lineId = useId()
  const marks = {
    'aria-describedby': error || help ? lineId : undefined,
    'aria-invalid': error ? true : undefined,
  }
  return (
    <div data-slot="field" className={cn('flex min-w-0 flex-col gap-1.5', className)} {...rest}>
      {label && <Label htmlFor={htmlFor}>{label}</Label>}
      <FieldMarksContext value={marks}>{children}</FieldMarksContext>
      {error ? (
        <InlineError id={lineId} data-slot="field-error">
          {error}
        </InlineError>
      ) : (
        help && (
          <div id={lineId} data-slot="field-help" className="text-12 text-ink-3">
            {help}
          </div>
        )
      )}
    </div>
  )
}
