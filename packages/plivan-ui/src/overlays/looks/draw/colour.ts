import { COLOUR } from '../../entry/colour.ts'

/** Keeps a stored colour from adding further CSS declarations. */
export const safeColour = (value: string) => (COLOUR.test(value) ? value : 'currentcolor')
