import { createContext } from 'react'

/** Does what the step's main button does, for a notice inside the step that leads on too. */
export const GoOnContext = createContext(() => {})
