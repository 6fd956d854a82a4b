/** A count that may still be unknown. If it is settled but null, loading it failed. */
export interface Known {
  settled: boolean
  count: number | null
}

interface FirstRunSources {
  products: Known
  creatives: Known
  chats: Known
  meta: { settled: boolean; connected: boolean; manageUrl: string | null }
}

const isPositive = ({ count }: Known) => count !== null && count > 0
/** False while a source is unread or failed, so that a finished step never shows as open. */
const isMissing = ({ settled, count }: Known) => settled && count === 0
const hasFailed = ({ settled, count }: Known) => settled && count === null

export type FirstRun = ReturnType<typeof firstRunOf>

/** Returns which first steps are done, and whether Home shows them. */
export function firstRunOf({ products, creatives, chats, meta }: FirstRunSources) {
  // Every creative is made in a chat.
  const chatStarted = isPositive(creatives)
  const steps = [
    { id: 'product', done: !isMissing(products), optional: false },
    { id: 'video', done: !isMissing(creatives), optional: false },
    { id: 'chat', done: chatStarted || !isMissing(chats), optional: false },
    { id: 'meta', done: meta.settled && meta.connected, optional: true },
  ] as const
  const ready =
    products.settled &&
    creatives.settled &&
    (chats.settled || (isPositive(products) && chatStarted))
  const failed = [products, creatives, chats].some(hasFailed)
  return {
    ready,
    steps,
    done: steps.filter(({ done }) => done).length,
    startHere: ready && !failed && steps.some(({ done, optional }) => !done && !optional),
    metaManageUrl: meta.manageUrl,
  }
}
