import { z } from 'zod'
import { fitsCharacters } from './shared.ts'

/** The longest name that an operator can give an item. Older and imported names may be longer. */
export const LIBRARY_RENAME_MAX = 120

export const LibraryNameSchema = z.string().trim().min(1).refine(fitsCharacters(LIBRARY_RENAME_MAX))
