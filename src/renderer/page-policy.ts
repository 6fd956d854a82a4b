import { z } from 'zod'

// The page's content security policy forbids the code that Zod would otherwise generate for its
// schemas.
z.config({ jitless: true })
