import type { Api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'

/**
 * The adapters of all features. Each area declares its own slot in its `entry/`, where it also
 * registers the adapter, so that `core` depends on no area.
 */
// oxlint-disable-next-line typescript/no-empty-object-type
export interface Adapters {}

type Slot = keyof Adapters

const changes = createSignal()
/** Each adapter has its own listener, so that a failing reset does not stop the others. */
const resets = createSignal()
const adapters = {} as Adapters
let server: Api | undefined

/** Returns the current adapters. An adapter is built when its slot is first read. */
export const getAdapters = () => adapters
export const subscribeAdapters = changes.subscribe

/**
 * Replaces some of the adapters, as the sample shop does. The returned function restores the
 * previous ones.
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

/**
 * Registers how to build a feature's adapter for the server. Does nothing if the slot already has
 * an adapter.
 */
export function registerAdapter<S extends Slot>(slot: S, build: (api: Api) => Adapters[S]) {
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

/** Sets the server that the registered adapters use. Does not build any of them yet. */
export function registerRealAdapters(api: Api) {
  server = api
}

export const resetRealAdapters = () => resets.emit()

onSignOut(resetRealAdapters)
