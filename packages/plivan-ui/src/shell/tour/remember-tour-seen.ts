import '../../core/adapters/seen-adapter.ts'
import { getAdapters } from '../../core/adapters/registry.ts'

/** From now on nobody is asked again whether they want the tour. */
export const rememberTourSeen = () => void getAdapters().seen.remember('tour')
