import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

/** What is being typed. It stays when the dock closes. */
export const useTyped = create(() => ({ text: '' }))
onSignOut(() => useTyped.setState({ text: '' }))
