import { z } from 'zod'

// The page's policy forbids the code that schemas would otherwise write for themselves.
z.config({ jitless: true })
