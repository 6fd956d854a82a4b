import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import type { ActivityEntry } from './campaigns-state.ts'

/** The switches made in this window. The log does not say who switched an ad. */
export const useOwnSwitches = create<{ keys: ReadonlySet<string> }>(() => ({ keys: new Set() }))
onSignOut(() => useOwnSwitches.setState(useOwnSwitches.getInitialState()))

export const switchKey = ({ kind, adId, at }: ActivityEntry) => `${kind} ${adId} ${at}`
