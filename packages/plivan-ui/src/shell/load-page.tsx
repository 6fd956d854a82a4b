import { type ComponentType, lazy, useState } from 'react'

/**
 * A page whose script loads when it is first drawn, or ahead of that by `load`. What is there
 * already is drawn at once: React's own `lazy` would leave a gap of some tenths of a second.
 */
export function loadPage(read: () => Promise<ComponentType>) {
  let Ready: ComponentType | undefined
  const load = async () => (Ready ??= await read())
  const Pending = lazy(async () => ({ default: await load() }))

  function Page() {
    // For as long as it shows it stays the one it was, so that nothing in it starts afresh.
    const [Drawn] = useState<ComponentType>(() => Ready ?? Pending)
    return <Drawn />
  }
  return Object.assign(Page, { load })
}

export type LoadedPage = ReturnType<typeof loadPage>
