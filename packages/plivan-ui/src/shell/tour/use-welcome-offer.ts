import { type RefObject, useEffect, useEffectEvent } from 'react'
import '../../core/adapters/seen-adapter.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useWhenFree } from '../../kit/layers/open-layers.ts'

/** Gives the operator time to look around Home first. */
const WELCOME_DELAY_MS = 1500
/** Matches every part of Home that is still loading. */
const HOME_LOADING_SELECTOR = '#plivan-main [aria-busy="true"]'

/**
 * Calls `onShow` once for an account that has not seen the tour, when Home is loaded and the
 * operator is not using the area that the card will cover. `isFree` is true while Home is open and
 * nothing else covers that area.
 */
export function useWelcomeOffer(
  isFree: boolean,
  place: RefObject<Element | null>,
  onShow: () => void,
) {
  const { tour: isSeen } = useAdapterSnapshot(useAdapter('seen'))
  const isOffered = isFree && isSeen === false
  const whenFree = useWhenFree(place)
  const offer = useEffectEvent(() => whenHomeLoaded(() => whenFree(onShow)))

  useEffect(() => {
    if (!isOffered) return
    let stop: (() => void) | undefined
    const timer = setTimeout(() => {
      stop = offer()
    }, WELCOME_DELAY_MS)
    return () => {
      clearTimeout(timer)
      stop?.()
    }
  }, [isOffered])
}

/** Calls `action` once all of Home is loaded. Returns a function that cancels it. */
function whenHomeLoaded(action: () => () => void) {
  let stop: (() => void) | undefined
  const observer = new MutationObserver(look)
  function look() {
    if (document.querySelector(HOME_LOADING_SELECTOR)) return
    observer.disconnect()
    stop = action()
  }
  observer.observe(document, { childList: true, subtree: true, attributes: true })
  look()
  return () => {
    observer.disconnect()
    stop?.()
  }
}
