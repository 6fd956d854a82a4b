import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'

/** Whether the plan was to be made, and only a subscription or credits were missing. */
export const unpaidPlan = createUserStorage('wizard-unpaid', z.literal(true))
