import { z } from 'zod'
import { createUnsent } from '../../core/storage/unsent.ts'

/** What is to change in a video that waits for a verdict, by its id. */
export const useReviewNote = createUnsent('', { name: 'review-notes', schema: z.string() })
