import '../../core/adapters/seen-adapter.ts'
import { getAdapters } from '../../core/adapters/registry.ts'

/** Keeps the account from being offered the tour again. */
export const rememberTourSeen = () => void getAdapters().seen.remember('tour')
