import { useEffect } from 'react'
import { create } from 'zustand'

/** The item that the page shows, such as "Campaign: Gift boxes". Other pages show none. */
export const useOpenedName = create<{ name?: string | undefined }>(() => ({}))

/** Announces an item to screen readers when it opens on the current page. */
export function useAnnounceOpened(name: string | undefined) {
  useEffect(() => {
    useOpenedName.setState({ name })
    return () => useOpenedName.setState({ name: undefined })
  }, [name])
}
