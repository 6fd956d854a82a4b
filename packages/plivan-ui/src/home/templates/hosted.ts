import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'

/** Where the service shows its example ads to everybody. */
const EXAMPLE_PREVIEW_BASE = `${MEDIA_ORIGIN}/examples`

export const hosted = (file: string) => `${EXAMPLE_PREVIEW_BASE}/${file}`
