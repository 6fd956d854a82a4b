import { createContext } from 'react'

/** Set while work still runs: what is ready then takes less room. */
export const SmallTiles = createContext(false)
