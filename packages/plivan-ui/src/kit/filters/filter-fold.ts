import { type RefObject, useLayoutEffect, useState } from 'react'
import { watchSizes } from '../watch/sizes.ts'

/** Values are truncated down to this width before the filters fold. */
const VALUE_MIN_PX = 44

/**
 * Returns whether the bar is too narrow for the filters in `box`, and the width at which long
 * values are truncated. Choosing a value never folds the filters, since that would shift the page.
 */
export function useFilterRoom(
  box: RefObject<HTMLElement | null>,
  bar: RefObject<HTMLElement | null>,
) {
  const [hasNoRoom, setNoRoom] = useState(false)
  const [longestValue, setLongestValue] = useState<number>()
  // Runs after every render, since each filter is as wide as the text it shows.
  useLayoutEffect(() => {
    if (!box.current || !bar.current) return
    const [inner, outer] = [box.current, bar.current]
    function measure() {
      const values = [...inner.querySelectorAll('[data-slot=filter-value]')]
      const names = widthOf(inner) - sum(values.map(outerWidth))
      const room = roomFor(inner, outer) - names
      setNoRoom(values.length * VALUE_MIN_PX > room)
      setLongestValue(
        longestOf(
          values.map(({ scrollWidth }) => scrollWidth),
          room,
        ),
      )
    }
    measure()
    return watchSizes([outer, ...outer.children, ...inner.children], measure)
  })
  return { hasNoRoom, longestValue }
}

/**
 * The width to which the longest values are truncated so that all fit. Undefined if they fit
 * untruncated.
 */
function longestOf(widths: number[], room: number) {
  let left = room
  for (const [at, width] of widths.toSorted((a, b) => a - b).entries()) {
    const share = left / (widths.length - at)
    if (width > share) return Math.floor(share)
    left -= width
  }
  return undefined
}

/** The width of an element's children on one line, even while they are wrapped. */
const widthOf = (element: HTMLElement) =>
  sum([...element.children].map(outerWidth)) + gapsOf(element, element.children.length)

function roomFor(box: HTMLElement, bar: HTMLElement) {
  // The only button directly in the bar replaces the folded filters, so its width does not count.
  const others = [...bar.children].filter((part) => part !== box && part.tagName !== 'BUTTON')
  return bar.clientWidth - sum(others.map(outerWidth)) - gapsOf(bar, others.length + 1)
}

const outerWidth = (element: Element) => element.getBoundingClientRect().width
const gapsOf = (element: Element, parts: number) =>
  Math.max(0, parts - 1) * Number.parseFloat(getComputedStyle(element).columnGap)
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
