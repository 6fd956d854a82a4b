import { loadPart } from '../../frame/load-part.tsx'

/** The window that connects the shop with Meta, for pages that need the connection first. */
export const ConnectMeta = loadPart(
  async () => (await import('./connect-meta-dialog.tsx')).ConnectMetaDialog,
)
