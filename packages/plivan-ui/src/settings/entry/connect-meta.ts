import { lazyPart } from '../../frame/lazy-part.tsx'

/** The dialog that connects the shop with Meta, for pages that require the connection. */
export const ConnectMeta = lazyPart(
  async () => (await import('./connect-meta-dialog.tsx')).ConnectMetaDialog,
)
