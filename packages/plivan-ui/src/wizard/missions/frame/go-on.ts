import { createContext } from 'react'

/** Does the same as the step's main button, for a notice in the step that has its own button. */
export const GoOnContext = createContext(() => {})
