import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { fieldBaseClass, type FieldSize, fieldSizeClass } from './field-class.ts'
import { useFieldMarks } from './field-marks.ts'

type InputProps = ComponentProps<'input'> & { fieldSize?: FieldSize }

export const Input = ({ fieldSize = 'md', className, ...rest }: InputProps) => (
  <input
    data-slot="input"
    dir="auto"
    data-size={fieldSize}
    className={cn(fieldBaseClass, fieldSizeClass[fieldSize], className)}
    {...useFieldMarks()}
    {...rest}
  />
)
