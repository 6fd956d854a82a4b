import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'

/** What is being typed. It stays when the dock closes. */
export const useTyped = create(() => ({ text: '' }))
onUserLeft(() => useTyped.setState({ text: '' }))
