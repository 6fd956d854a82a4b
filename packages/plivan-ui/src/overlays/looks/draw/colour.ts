import { COLOUR } from '../../entry/colour.ts'

/** A stored colour must not bring further declarations along. */
export const safeColour = (value: string) => (COLOUR.test(value) ? value : 'currentcolor')
