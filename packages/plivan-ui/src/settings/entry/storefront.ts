import type { Storefront } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { type ActionResult, resultOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { signOutSignal, untilSignOut } from '../../core/until-sign-out.ts'
import { STOREFRONT_COPY as COPY } from './storefront-copy.ts'

interface StorefrontState extends ReadState {
  storefront: Storefront | null
}

/** The sign-up form on the shop's website. */
export const useStorefrontStore = create<StorefrontState>(() => ({ ...UNREAD, storefront: null }))

interface FormSwitch {
  /** What was pressed last, until the server has answered that press. */
  wanted: boolean | null
  /** What the server said last. */
  confirmed: boolean | null
  /** Settles when the last press is written. */
  written: Promise<unknown>
}

const IDLE: FormSwitch = { wanted: null, confirmed: null, written: Promise.resolve() }
let form = IDLE
onSignOut(() => {
  form = IDLE
})

/** An answer that came while a press is on its way must not move the switch back. */
function landed(answer: Storefront): Pick<StorefrontState, 'storefront'> {
  form = { ...form, confirmed: answer.formEnabled }
  return { storefront: { ...answer, formEnabled: form.wanted ?? answer.formEnabled } }
}

const { load, change } = createStoreRead(useStorefrontStore, async (signal) =>
  landed(await api.storefront.get(signal)),
)

/** Reads the storefront unless it is known. */
export const loadStorefront = (force = false) => load({ force })

/** The storefront for as long as something shows it. */
export function useStorefront(active = true) {
  const state = useStorefrontStore()
  useEffect(() => {
    if (active) void loadStorefront()
  }, [active])
  return { ...state, reload: () => loadStorefront(true) }
}

const showForm = (formEnabled: boolean) =>
  change(({ storefront }) => ({ storefront: storefront && { ...storefront, formEnabled } }))

/** Shows the form on the website, or takes it off. Quick presses are written in their order. */
export async function setFormEnabled(on: boolean): Promise<ActionResult> {
  const signal = signOutSignal()
  const written = form.written.then(() => {
    signal.throwIfAborted()
    return untilSignOut(api.storefront.update({ formEnabled: on }))
  })
  form = { ...form, wanted: on, written: written.catch(() => {}) }
  const { written: own } = form
  showForm(on)

  const result = await resultOf(written)
  if (signal.aborted) return result.ok ? { ok: true } : result
  const isLast = own === form.written
  if (isLast) form = { ...form, wanted: null }
  if (!result.ok) {
    if (isLast) showForm(form.confirmed ?? on)
    return result
  }
  const { value } = result
  change(() => landed(value))
  return { ok: true, message: COPY.form(value.formEnabled, Boolean(value.installedAt)) }
}

/** Replaces the key, after which the former line on the website no longer works. */
export async function rotateStorefrontKey(): Promise<ActionResult> {
  const result = await resultOf(untilSignOut(api.storefront.rotate()))
  if (!result.ok) return result
  change(() => landed(result.value))
  return { ok: true, message: COPY.rotated }
}
