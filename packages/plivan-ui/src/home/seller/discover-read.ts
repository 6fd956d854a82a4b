import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { useRemote } from '../../data/entry/use-remote.ts'

const NONE: readonly never[] = []

/** A list that is loaded while Home is visible. */
export type DiscoverRead<Item> = ReturnType<typeof useDiscoverRead<Item>>

export function useDiscoverRead<Item, Key extends QueryKey = QueryKey>(
  list: UseQueryOptions<Item[], Error, Item[], Key>,
  fallback: string,
) {
  const { remote, reload } = useRemote(list, fallback)
  return { remote, reload, items: remote.state === 'ready' ? remote.data : NONE }
}

export function discoverReadState({ remote, items }: DiscoverRead<unknown>) {
  if (remote.state !== 'ready') return remote.state
  return items.length > 0 ? 'ready' : 'empty'
}
