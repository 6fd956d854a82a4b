/** What is known of how many there are. Settled without a count means that it could not be read. */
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
/** A step never shows as open because its source is slow or broken. */
const isMissing = ({ settled, count }: Known) => settled && count === 0
const hasFailed = ({ settled, count }: Known) => settled && count === null

/** How far a new account is, and whether the card that leads it on is due. */
export function firstRunOf({ products, creatives, chats, meta }: FirstRunSources) {
  // Every creative comes out of a chat.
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
