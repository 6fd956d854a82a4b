import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'

/** The public address of the service's example ads. */
const EXAMPLE_PREVIEW_BASE = `${MEDIA_ORIGIN}/examples`

export const hosted = (file: string) => `${EXAMPLE_PREVIEW_BASE}/${file}`
