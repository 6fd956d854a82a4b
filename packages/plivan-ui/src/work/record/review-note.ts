import { z } from 'zod'
import { createUnsent } from '../../core/storage/unsent.ts'

/** The unsent change requests for videos that are waiting for a verdict, by the video's id. */
export const useReviewNote = createUnsent('', { name: 'review-notes', schema: z.string() })
