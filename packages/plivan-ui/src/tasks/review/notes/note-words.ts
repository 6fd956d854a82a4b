import { z } from 'zod'
import { createUnsent } from '../../../core/storage/unsent.ts'

/** What is typed at a place on a result that is shown in full, by the id of the result. */
export const useNoteWords = createUnsent('', { name: 'pin-notes', schema: z.string() })
