type Box = Pick<DOMRect, 'top' | 'left' | 'width'>

/**
 * Returns the index of the box that an arrow key moves to, or undefined. The boxes are laid out in
 * rows.
 */
export function nextBox(key: string, boxes: readonly Box[], place: number) {
  const from = boxes[place]
  if (!from) return undefined
  if (key === 'ArrowLeft') return place > 0 ? place - 1 : undefined
  if (key === 'ArrowRight') return place + 1 < boxes.length ? place + 1 : undefined
  if (key !== 'ArrowUp' && key !== 'ArrowDown') return undefined
  const beyond = boxes.filter(({ top }) => (key === 'ArrowUp' ? top < from.top : top > from.top))
  const row = (key === 'ArrowUp' ? beyond.at(-1) : beyond[0])?.top
  const middleOf = ({ left, width }: Box) => left + width / 2
  const [nearest] = beyond
    .filter(({ top }) => top === row)
    .sort((a, b) => Math.abs(middleOf(a) - middleOf(from)) - Math.abs(middleOf(b) - middleOf(from)))
  return nearest && boxes.indexOf(nearest)
}
