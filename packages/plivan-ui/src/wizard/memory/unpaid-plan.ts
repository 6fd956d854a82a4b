import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'

/** Set when the operator wanted to make the plan but lacked a subscription or credits. */
export const unpaidPlan = createUserStorage('wizard-unpaid', z.literal(true))
