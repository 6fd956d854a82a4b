/**
 * Returns the index that a key moves to in a list of `count` items, wrapping at both ends, or
 * undefined for other keys.
 */
export function nextPlace(key: string, place: number, count: number) {
  switch (key) {
    case 'ArrowDown':
    case 'ArrowRight':
      return (place + 1) % count
    case 'ArrowUp':
    case 'ArrowLeft':
      return (place - 1 + count) % count
    case 'Home':
      return 0
    case 'End':
      return count - 1
    default:
      return undefined
  }
}
