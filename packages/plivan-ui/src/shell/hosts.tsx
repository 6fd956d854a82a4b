import type { ComponentType } from 'react'
import { type StoreApi, useStore } from 'zustand'
import { ErrorBoundary } from '../frame/error-boundary.tsx'
import { partFailed, useLoaded } from './use-loaded.tsx'

/**
 * The layers that any page may open: dialogs, panels, viewers. A line says where their state is,
 * when they are open and how their script loads, which it does when they first open:
 *
 *     host(useUiStore, (ui) => ui.plansOpen, async () => (await import('…')).PlansDialog),
 */
const HOSTS: ComponentType[] = []

export const Hosts = () => HOSTS.map((Host, place) => <Host key={place} />)

export function host<State>(
  store: StoreApi<State>,
  isOpen: (state: State) => boolean,
  load: () => Promise<ComponentType>,
) {
  return function Host() {
    // It stays when it closes, so that it can leave as gently as it came.
    const layer = useLoaded(useStore(store, isOpen), load)
    return (
      <ErrorBoundary onError={partFailed} fallback={() => null}>
        {layer}
      </ErrorBoundary>
    )
  }
}
