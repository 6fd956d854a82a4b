import { createContext } from 'react'

/** Does the same as the step's main button, for a notice inside the step that has its own button. */
export const GoOnContext = createContext(() => {})
