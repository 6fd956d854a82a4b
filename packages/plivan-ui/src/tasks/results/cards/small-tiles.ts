import { createContext } from 'react'

/** True while a run is still working: results that are already finished are then shown smaller. */
export const SmallTiles = createContext(false)
