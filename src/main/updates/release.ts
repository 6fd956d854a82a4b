import { verify } from 'node:crypto'
import { z } from 'zod'
import { VERSION } from './version.ts'

const RELEASE_UNSIGNED = 'The release was not signed by the maker of this application.'
const RELEASE_UNREADABLE = 'The update server gave an answer that is no release.'

/** The signature covers the exact text of `release`. */
const FeedSchema = z.object({ release: z.string(), signature: z.string() })

const ReleaseSchema = z.object({
  version: z.string().regex(VERSION),
  /** System and processor, such as "linux-x64". A release for another platform is refused. */
  platform: z.string(),
  /** The archive's name, relative to the feed. */
  file: z.string(),
  size: z.number(),
  sha256: z.string(),
})

export type Release = z.infer<typeof ReleaseSchema>

export const thisPlatform = `${process.platform}-${process.arch}`

/** Reads the release from a feed after checking its signature. */
export function readRelease(text: string, publicKey: string, platform = thisPlatform): Release {
  const { release, signature } = parsed(FeedSchema, text)
  if (!verify(null, Buffer.from(release), publicKey, Buffer.from(signature, 'base64'))) {
    throw new Error(RELEASE_UNSIGNED)
  }
  const read = parsed(ReleaseSchema, release)
  if (read.platform !== platform) throw new Error(RELEASE_UNREADABLE)
  return read
}

function parsed<Schema extends z.ZodType>(schema: Schema, text: string) {
  try {
    return schema.parse(JSON.parse(text))
  } catch {
    throw new Error(RELEASE_UNREADABLE)
  }
}
