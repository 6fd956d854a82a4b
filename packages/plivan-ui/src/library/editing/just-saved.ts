import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

/** The duration of a tile's glow. */
const LIBRARY_SAVED_GLOW_MS = 2400

/** The item that was just saved in the editor. */
const useSaved = create<{ id: string | null }>(() => ({ id: null }))

let timer: ReturnType<typeof setTimeout> | undefined

export function markJustSaved(id: string) {
  clearTimeout(timer)
  useSaved.setState({ id })
  timer = setTimeout(() => useSaved.setState({ id: null }), LIBRARY_SAVED_GLOW_MS)
}

onSignOut(() => {
  clearTimeout(timer)
  useSaved.setState({ id: null })
})

export const useJustSaved = (id: string) => useSaved((saved) => saved.id === id)
