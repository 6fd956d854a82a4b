import { z } from 'zod'
import { createUnsent } from '../../../core/storage/unsent.ts'

/** The text of the note that is being written on a result, by the id of the result. */
export const useNoteWords = createUnsent('', { name: 'pin-notes', schema: z.string() })
