import { createContext, use } from 'react'

interface FieldMarks {
  'aria-describedby'?: string
  'aria-invalid'?: boolean
}

/** Connects a control to the help or error text of the surrounding field. */
export const FieldMarksContext = createContext<FieldMarks>({})

export const useFieldMarks = () => use(FieldMarksContext)
