import { PLIVAN_CHANNELS, type PlivanBridge } from '@plivan/contract/bridge.ts'
import type { MainLink } from './window/main-link.ts'

/**
 * Saves files through the main process. An abort signal cannot be sent there, so each download has
 * an id to cancel it by.
 */
export function createDownload({ call }: MainLink): PlivanBridge['download'] {
  let count = 0

  return async (path, suggestedName, form, signal) => {
    signal?.throwIfAborted()
    count += 1
    const id = `download-${Date.now().toString(36)}-${count}`
    const cancel = () => void call(PLIVAN_CHANNELS.downloadCancel, id).catch(() => {})
    signal?.addEventListener('abort', cancel)
    try {
      return await call(PLIVAN_CHANNELS.download, path, suggestedName, form, id)
    } finally {
      signal?.removeEventListener('abort', cancel)
    }
  }
}
