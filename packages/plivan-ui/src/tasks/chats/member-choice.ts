import { useEffect } from 'react'
import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'

const ChoiceSchema = z.object({ on: z.boolean() })

export type MemberChoice = ReturnType<typeof createMemberChoice>

/** A setting that the operator can turn off. It also applies on their other devices. */
export const createMemberChoice = (key: string) => ({
  key,
  /** The last known choice on this device, used until the server has answered. */
  mirror: createUserStorage(key, z.boolean()),
})

export function useMemberChoice({ key, mirror }: MemberChoice) {
  const { status, value } = useStateSlot('user', key)
  const isRead = status === 'ready'
  const on = isRead ? memberChoiceOn(value) : (mirror.read() ?? true)
  useEffect(() => {
    if (isRead) mirror.write(on)
  }, [isRead, mirror, on])

  /**
   * Applies the choice immediately. If the server refuses it, restores the previous one and throws.
   */
  async function set(next: boolean) {
    const before = mirror.read()
    mirror.write(next)
    try {
      await getStateStore().set('user', key, { on: next })
    } catch (error) {
      mirror.write(before)
      throw error
    }
  }

  return { on, loading: status === 'idle' || status === 'loading', set }
}

/** On by default, until the operator turns it off. */
const memberChoiceOn = (value: unknown) => ChoiceSchema.safeParse(value).data?.on ?? true
