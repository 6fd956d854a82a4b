import { type RefObject, useLayoutEffect, useState } from 'react'

/** Whether a bar lacks the room to show `box` beside its other parts. */
export function useNoRoomFor(
  box: RefObject<HTMLElement | null>,
  bar: RefObject<HTMLElement | null>,
) {
  const [noRoom, setNoRoom] = useState(false)
  // After every drawing, since each filter is as wide as the words it shows.
  useLayoutEffect(() => {
    if (!box.current || !bar.current) return
    const [inner, outer] = [box.current, bar.current]
    const measure = () => setNoRoom(widthOf(inner) > roomFor(inner, outer))
    measure()
    const observer = new ResizeObserver(measure)
    for (const element of [outer, ...outer.children, ...inner.children]) observer.observe(element)
    return () => observer.disconnect()
  })
  return noRoom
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
