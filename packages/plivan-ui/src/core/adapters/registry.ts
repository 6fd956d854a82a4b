import type { Api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'

/**
 * The adapter of every feature. An area adds its own slot where it enters the adapter, in its
 * `entry/`, so that `core` knows no area.
 */
// oxlint-disable-next-line typescript/no-empty-object-type
export interface Adapters {}

type Slot = keyof Adapters

const changes = createSignal()
/** One step for each adapter, so that a failing one does not keep the others from being emptied. */
const resets = createSignal()
const adapters = {} as Adapters
let server: Api | undefined

/** The present adapters. Reading a slot builds its adapter, when nobody has read it before. */
export const getAdapters = () => adapters
export const subscribeAdapters = changes.subscribe

/**
 * Puts other adapters into some slots, as the sample shop does; the others stay. The returned
 * function puts the former ones back.
 */
export function setAdapters(partial: Partial<Adapters>) {
  const former = Object.getOwnPropertyDescriptors(adapters)
  for (const [slot, value] of Object.entries(partial)) {
    Object.defineProperty(adapters, slot, { value, enumerable: true, configurable: true })
  }
  changes.emit()
  return () => {
    for (const slot of Object.keys(partial)) Reflect.deleteProperty(adapters, slot)
    Object.defineProperties(adapters, former)
    changes.emit()
  }
}

/** Says how the server's adapter of a feature is built. One that was set before stays. */
export function enterAdapter<S extends Slot>(slot: S, build: (api: Api) => Adapters[S]) {
  if (slot in adapters) return
  const get = () => {
    if (!server) throw new Error('registerRealAdapters has not run')
    const value = build(server)
    if (hasReset(value)) resets.subscribe(() => value.reset())
    Object.defineProperty(adapters, slot, { value, enumerable: true, configurable: true })
    return value
  }
  Object.defineProperty(adapters, slot, { get, enumerable: true, configurable: true })
}

const hasReset = (adapter: unknown): adapter is { reset: () => void } =>
  typeof adapter === 'object' && adapter !== null && 'reset' in adapter

/** From now on the adapters that the areas entered read this server. Builds none of them yet. */
export function registerRealAdapters(api: Api) {
  server = api
}

export const resetRealAdapters = () => resets.emit()

onSignOut(resetRealAdapters)
