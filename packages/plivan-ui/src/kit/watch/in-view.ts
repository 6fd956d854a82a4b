import { useInsertionEffect, useRef, useState } from 'react'

export interface ViewOptions {
  rootMargin?: string
  threshold?: number | number[]
}

type OnView = (inView: boolean) => void

/** One observer, shared by all elements that are watched with the same options. */
interface Pool {
  watch(element: Element, onView: OnView): () => void
}

const pools = new WeakMap<Element | Document, Map<string, Pool>>()

/** `root` is the scrolling container, by default the window. */
export function poolFor({ rootMargin = '0px', threshold = 0 }: ViewOptions, root?: Element | null) {
  const key = `${rootMargin} ${String(threshold)}`
  const ofRoot = pools.get(root ?? document) ?? new Map<string, Pool>()
  pools.set(root ?? document, ofRoot)
  const pool = ofRoot.get(key) ?? createPool({ root, rootMargin, threshold })
  ofRoot.set(key, pool)
  return pool
}

function createPool(options: IntersectionObserverInit): Pool {
  if (typeof IntersectionObserver === 'undefined') return ALWAYS_IN_VIEW
  const watched = new Map<Element, OnView>()
  const observer = new IntersectionObserver((entries) => {
    for (const { target, isIntersecting } of entries) watched.get(target)?.(isIntersecting)
  }, options)
  return {
    watch(element, onView) {
      watched.set(element, onView)
      observer.observe(element)
      return () => {
        watched.delete(element)
        observer.unobserve(element)
      }
    },
  }
}

const ALWAYS_IN_VIEW: Pool = {
  watch(_element, onView) {
    onView(true)
    return () => {}
  },
}

/** Returns the `ref` for the element, and whether it is on screen. */
export function useInView(options: ViewOptions = {}) {
  const [inView, setInView] = useState(false)
  const latest = useRef(options)
  // Runs before refs are attached.
  useInsertionEffect(() => {
    latest.current = options
  })
  // Must stay the same function: a new one would detach and reattach the element on every render.
  const [attach] = useState(
    () => (element: Element | null) =>
      element ? poolFor(latest.current).watch(element, setInView) : undefined,
  )
  return [attach, inView] as const
}
