import type { ComponentType } from 'react'
import { type StoreApi, useStore } from 'zustand'
import { LowCreditsToast } from '../account/credits/low-credits-card.tsx'
import { LookAroundHost } from '../account/plans/look-around/look-around-host.tsx'
import { useNewCampaign } from '../campaigns/entry/new-campaign.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { ErrorBoundary } from '../frame/error-boundary.tsx'
import { useUiStore } from '../frame/ui-store.ts'
import { useCampaignUpload } from '../library/entry/campaign-upload.ts'
import { useLibraryView } from '../library/entry/library-view.ts'
import { useRename } from '../library/rename/rename-item.ts'
import { useLibraryEdit, useRecreate } from '../library/reuse/reused-item.ts'
import { useMissions } from '../wizard/entry/missions.ts'
import { useBackNavigation } from './use-back-navigation.ts'
import { partFailed, useLazyPart } from './use-lazy-part.tsx'

/**
 * The layers that any page can open: dialogs, panels and viewers. Each `host` call names the store
 * with the layer's state, the condition for being open and the import of its script, which is
 * loaded when the layer first opens. Dialogs also pass a function that closes them when the
 * operator navigates back.
 */
const HOSTS: ComponentType[] = [
  // These two are loaded with the frame and control their own visibility.
  LookAroundHost,
  LowCreditsToast,
  host(
    useUiStore,
    (ui) => ui.plansOpen,
    async () => (await import('../account/plans/plans-dialog.tsx')).PlansDialog,
    (ui) => ui.closePlans(),
  ),
  host(
    useUiStore,
    (ui) => ui.creditsHistoryOpen,
    async () => (await import('../account/credits/history-dialog.tsx')).CreditsHistoryDialog,
    (ui) => ui.closeCreditHistory(),
  ),
  host(
    useUiStore,
    (ui) => ui.creditsBuyOpen,
    async () => (await import('../account/credits/buy-dialog.tsx')).BuyCreditsDialog,
    (ui) => ui.closeBuyCredits(),
  ),
  // Opens automatically, so it is mounted as soon as the board is loaded.
  host(
    usePlivan,
    ({ boardLoaded }) => boardLoaded,
    async () => (await import('../tasks/generating/generating-panel.tsx')).GeneratingPanel,
  ),
  // Offers the tour to new operators.
  host(
    usePlivan,
    ({ sessionStatus }) => sessionStatus === 'signed-in',
    async () => (await import('./tour/tour.tsx')).Tour,
  ),
  host(
    useLibraryView,
    ({ item }) => item !== null,
    async () => (await import('../library/view/library-view-host.tsx')).LibraryViewHost,
    ({ close }) => close(),
  ),
  host(
    useCampaignUpload,
    ({ request }) => request !== null,
    async () => (await import('../library/upload/library-upload-dialog.tsx')).LibraryUploadDialog,
    ({ isAway, close }) => isAway || close(),
  ),
  host(
    useRename,
    ({ target }) => target !== null,
    async () => (await import('../library/rename/library-rename-host.tsx')).LibraryRenameHost,
    ({ close }) => close(),
  ),
  host(
    useNewCampaign,
    ({ request }) => request !== null,
    async () => (await import('../campaigns/forms/new-campaign-dialog.tsx')).NewCampaignDialog,
    ({ close }) => close(),
  ),
  host(
    useRecreate,
    ({ item }) => item !== null,
    async () =>
      (await import('../library/reuse/library-recreate-dialog.tsx')).LibraryRecreateDialog,
    ({ close }) => close(),
  ),
  host(
    useLibraryEdit,
    ({ item }) => item !== null,
    async () => (await import('../library/reuse/library-edit-dialog.tsx')).LibraryEditDialog,
    ({ close }) => close(),
  ),
  // Stays open when the operator navigates back, so that no choices are lost.
  host(
    useMissions,
    ({ mission }) => mission !== null,
    async () => (await import('../wizard/missions/mission-host.tsx')).MissionHost,
  ),
]

export const Hosts = () =>
  HOSTS.map((Host, place) => (
    <ErrorBoundary key={place} onError={partFailed} fallback={() => null}>
      <Host />
    </ErrorBoundary>
  ))

export function host<State>(
  store: StoreApi<State>,
  isOpen: (state: State) => boolean,
  load: () => Promise<ComponentType>,
  close?: (state: State) => void,
) {
  return function Host() {
    useBackNavigation(() => close?.(store.getState()))
    // Stays mounted after it closes, so that its closing animation can play.
    return useLazyPart(useStore(store, isOpen), load)
  }
}
