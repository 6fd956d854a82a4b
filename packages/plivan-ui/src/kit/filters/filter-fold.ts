import { type RefObject, useLayoutEffect, useState } from 'react'
import { watchSizes } from '../watch/sizes.ts'

/** A value may be cut to this width before the filters fold. */
const VALUE_MIN_PX = 44

/**
 * Whether a bar lacks the room to show the filters in `box` beside its other parts, and the width at
 * which long values are cut. What is chosen never folds the filters, since that would move the page.
 */
export function useFilterRoom(
  box: RefObject<HTMLElement | null>,
  bar: RefObject<HTMLElement | null>,
) {
  const [hasNoRoom, setNoRoom] = useState(false)
  const [longestValue, setLongestValue] = useState<number>()
  // After every drawing, since each filter is as wide as the words it shows.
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

/** The width to which the longest values are cut so that all fit, if they do not anyway. */
function longestOf(widths: number[], room: number) {
  let left = room
  for (const [at, width] of widths.toSorted((a, b) => a - b).entries()) {
    const share = left / (widths.length - at)
    if (width > share) return Math.floor(share)
    left -= width
  }
  return undefined
}

/** As wide as its parts are on one line, also while they stand on several. */
const widthOf = (element: HTMLElement) =>
  sum([...element.children].map(outerWidth)) + gapsOf(element, element.children.length)

function roomFor(box: HTMLElement, bar: HTMLElement) {
  // The one button directly in the bar stands there in the box's place.
  const others = [...bar.children].filter((part) => part !== box && part.tagName !== 'BUTTON')
  return bar.clientWidth - sum(others.map(outerWidth)) - gapsOf(bar, others.length + 1)
}

const outerWidth = (element: Element) => element.getBoundingClientRect().width
const gapsOf = (element: Element, parts: number) =>
  Math.max(0, parts - 1) * Number.parseFloat(getComputedStyle(element).columnGap)
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
