import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { fieldBaseClass } from './field-class.ts'
import { useFieldMarks } from './field-marks.ts'

export const textareaClass = cn(
  fieldBaseClass,
  'min-h-9 resize-y rounded-10 px-3 py-2 text-14 leading-5',
)

export const Textarea = ({ rows = 3, className, ...rest }: ComponentProps<'textarea'>) => (
  <textarea
    data-slot="textarea"
    dir="auto"
    rows={rows}
    className={cn(textareaClass, className)}
    {...useFieldMarks()}
    {...rest}
  />
)
