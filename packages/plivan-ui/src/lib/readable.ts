import { z } from 'zod'

/**
 * Reads a list, leaving out entries that another version of the application wrote in a different
 * form.
 */
export const readable = <Entry extends z.ZodType>(entry: Entry) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((list) =>
      list.flatMap((one) => {
        const read = entry.safeParse(one)
        return read.success ? [read.data] : []
      }),
    )
