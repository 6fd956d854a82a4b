import { COLOUR } from '../../entry/colour.ts'

/** Prevents a stored colour from injecting other CSS declarations. */
export const safeColour = (value: string) => (COLOUR.test(value) ? value : 'currentcolor')
