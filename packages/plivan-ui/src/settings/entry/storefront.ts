import type { Storefront } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { STOREFRONT_COPY as COPY } from './storefront-copy.ts'

interface StorefrontState extends ReadState {
  storefront: Storefront | null
}

/** The sign-up form on the shop's website. */
export const useStorefrontStore = create<StorefrontState>(() => ({ ...UNREAD, storefront: null }))

const { load, change, write } = createStoreRead(useStorefrontStore, async (signal) => ({
  storefront: await api.storefront.get(signal),
}))

/** Loads the storefront if it is not loaded yet. `force` reloads it. */
export const loadStorefront = (force = false) => load({ force })

/** Returns the storefront, and loads it if `active`. */
export function useStorefront(active = true) {
  const state = useStorefrontStore()
  useEffect(() => {
    if (active) void loadStorefront()
  }, [active])
  return { ...state, reload: () => loadStorefront(true) }
}

/** Shows or hides the form on the website. */
export async function setFormEnabled(on: boolean): Promise<ActionResult> {
  const result = await resultOf(
    write(
      ({ storefront }) => ({ storefront: storefront && { ...storefront, formEnabled: on } }),
      async () => ({ storefront: await api.storefront.update({ formEnabled: on }) }),
    ),
  )
  if (!result.ok) return result
  const { formEnabled, installedAt } = result.value.storefront
  return { ok: true, message: COPY.form(formEnabled, Boolean(installedAt)) }
}

/** Replaces the key. The line of code on the website then stops working. */
export async function rotateStorefrontKey(): Promise<ActionResult> {
  const before = useStorefrontStore.getState().storefront?.key
  const result = await resultOf(untilSignOut(api.storefront.rotate(before)))
  if (!result.ok) return result
  change(() => ({ storefront: result.value }))
  return { ok: true, message: COPY.rotated }
}
