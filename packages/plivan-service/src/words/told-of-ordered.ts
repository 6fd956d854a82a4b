import { type Group, isSilent } from './groups/group.ts'
import { mediaNamed, productOf } from './new-rows.ts'
import { isThere } from './rows-meant.ts'

/** "New photo of the mug, can you make a video?" comes with a photo, and orders none. */
export function withoutGiven(groups: readonly Group[]) {
  const [first, second, third] = groups
  const [photo, another] = first?.things ?? []
  const [video] = second?.things ?? []
  const isBare = photo?.media === 'image' && !photo.isArticle && photo.count === undefined
  const isAsked = second?.signs.has('make') && !second.signs.has('also') && !second.signs.has('and')
  const isOfPhoto = video?.media === 'video' && video.isArticle && second?.runs.length === 0
  return first && second && !third && !another && isBare && isAsked && isOfPhoto
    ? [{ ...second, runs: first.runs }]
    : groups
}

const productsOf = ({ runs }: Group) => runs.flatMap(({ names }) => names.map(productOf))

/** "A video of the mug and a picture of the lamp. The video should be square": tells more of one that was ordered. */
export function tellsOfOrdered(group: Group, all: readonly Group[]) {
  const [thing, another] = group.things
  if (!thing || another || !isThere(group)) return false
  if ([thing, group, ...group.runs].every(isSilent)) return false
  const media = mediaNamed(thing)
  const products = productsOf(group)
  const ordered = all.filter((each) => each.sentence < group.sentence && !isThere(each))
  const hasMedia = ordered.some(({ things }) => things.some((each) => mediaNamed(each) === media))
  const hasProducts = products.every((product) =>
    ordered.some((each) => productsOf(each).includes(product)),
  )
  return ordered.length > 0 && (media === undefined || hasMedia) && hasProducts
}
