import { createContext, use } from 'react'

interface FieldMarks {
  'aria-describedby'?: string
  'aria-invalid'?: boolean
}

/** Ties a control to the help or error line of the field around it. */
export const FieldMarksContext = createContext<FieldMarks>({})

export const useFieldMarks = () => use(FieldMarksContext)
