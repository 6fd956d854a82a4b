import '../../core/adapters/seen-adapter.ts'
import { getAdapters } from '../../core/adapters/registry.ts'

/** Prevents the tour from being offered to this account again. */
export const rememberTourSeen = () => void getAdapters().seen.remember('tour')
