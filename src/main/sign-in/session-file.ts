import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { z } from 'zod'

const SessionFileSchema = z.object({
  v: z.literal(1),
  /** Base64; empty when there is no token. */
  ciphertext: z.string(),
})

type SessionFile = z.infer<typeof SessionFileSchema>

export function readSessionFile(filePath: string): SessionFile | null {
  if (!existsSync(filePath)) return null
  const { data } = SessionFileSchema.safeParse(parseJson(readFileSync(filePath, 'utf8')))
  if (!data) throw new Error('unexpected session file shape')
  return data
}

/** Writes a draft first, so that a crash leaves the older file intact. */
export function writeSessionFile(filePath: string, record: SessionFile) {
  mkdirSync(dirname(filePath), { recursive: true })
  const draft = `${filePath}.new`
  writeFileSync(draft, JSON.stringify(record), { mode: 0o600 })
  renameSync(draft, filePath)
}

export const clearSessionFile = (filePath: string) => rmSync(filePath, { force: true })

/** The parser's own message would quote the file. */
function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    throw new Error('not JSON')
  }
}
