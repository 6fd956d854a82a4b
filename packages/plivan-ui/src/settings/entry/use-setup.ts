import { usePlivan } from '../../core/store/plivan-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { useConnections } from './connections.ts'
import { setupRows } from './setup-rows.ts'

/** The progress of the shop's connections. Null until the server has responded. */
export function useSetup() {
  const connections = useConnections()
  const admin = usePlivan(({ session }) => session?.admin === true)
  const platform = usePlatform()
  if (!connections) return null
  const rows = setupRows({ connections, admin, platform })
  return {
    rows,
    on: rows.filter((row) => row.on).length,
    n: rows.length,
    next: rows.find((row) => !row.on),
  }
}
