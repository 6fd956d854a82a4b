import { useMemo } from 'react'
import { useRemote } from '../../data/entry/use-remote.ts'

/** A list that Home reads while it is shown. */
export type DiscoverRead<Item> = ReturnType<typeof useDiscoverRead<Item>>

/** `read` must stay the same function. */
export function useDiscoverRead<Item>(
  read: (signal: AbortSignal) => Promise<{ items: readonly Item[] }>,
  fallback: string,
) {
  const { remote, reload } = useRemote(read, fallback)
  const items = useMemo(() => (remote.state === 'ready' ? remote.data.items : []), [remote])
  return { remote, reload, items }
}

export function discoverReadState({ remote, items }: DiscoverRead<unknown>) {
  if (remote.state !== 'ready') return remote.state
  return items.length > 0 ? 'ready' : 'empty'
}
