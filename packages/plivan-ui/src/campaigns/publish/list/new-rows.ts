import { create } from 'zustand'
import { onSignOut } from '../../../core/sign-out.ts'

/** The rows that this window has just added. The page highlights them once. */
export const useNewRows = create<{ ids: ReadonlySet<string> }>(() => ({ ids: new Set() }))
onSignOut(() => useNewRows.setState(useNewRows.getInitialState()))

export const noteNewRows = (ids: readonly string[]) => useNewRows.setState({ ids: new Set(ids) })
