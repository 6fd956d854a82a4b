import { lazyPart } from '../../frame/lazy-part.tsx'

/** The window that connects the shop with Meta, for pages that need the connection first. */
export const ConnectMeta = lazyPart(
  async () => (await import('./connect-meta-dialog.tsx')).ConnectMetaDialog,
)
