import { create } from 'zustand'
import { onSignOut } from '../../../core/sign-out.ts'

/** Rows that this window has just added. The page lights them up once. */
export const useNewRows = create<{ ids: ReadonlySet<string> }>(() => ({ ids: new Set() }))
onSignOut(() => useNewRows.setState(useNewRows.getInitialState()))

export const noteNewRows = (ids: readonly string[]) => useNewRows.setState({ ids: new Set(ids) })
