import { usePlivan } from '../../core/store/plivan-store.ts'
import { useLibraryTeam } from '../entry/library-team.ts'
import { libraryVersionMaker } from './versions/version-maker.ts'

/**
 * Returns a function that resolves a creator's id to a name, once the organisation's members are
 * loaded.
 */
export function useMakerOf() {
  const members = useLibraryTeam()
  const user = usePlivan(({ session }) => session?.user)
  const own = members.find(({ id, email }) => id === user?.id || email === user?.email)
  return (createdBy: string | null | undefined) =>
    libraryVersionMaker(createdBy, members, own?.id ?? user?.id ?? null)
}
