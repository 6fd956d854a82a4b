import { type Backdrop, readBackdrop } from './backdrop.ts'
import { contextOf } from './canvas-of.ts'
import { edgeParts } from './edge-parts.ts'
import { findOutline } from './outline.ts'

/** In pixels. The outline is found on a small copy, and then refined on the photo itself. */
const SMALL = 240
/** The smallest and the largest share of a photo that a product takes. */
const SHARE = [0.015, 0.8] as const
/**
 * The share of the photo's edge that the product may touch. A product that touches more would be
 * cut off in a straight line.
 */
const ON_EDGE_MAX = 0.03
/**
 * The product must differ from the backdrop by this much, along most of its outline
 * (`CLEAR_SHARE`). Otherwise the outline is only a guess.
 */
const CONTRAST = 10
const CLEAR_SHARE = 0.86
/** The most pixels that may be undecided between product and backdrop, per pixel of the product. */
const UNSURE_MAX = 0.15
/** If neighbouring pixels differ by more than this, their edge is too hard for a soft shadow. */
const HARD_EDGE = 24
/**
 * Distances from the product, in pixels of the small copy, at which the shadow at its foot may
 * still have hard edges.
 */
const BESIDE = [2, 6, 10, 14]
/**
 * The most hard edges that may be further away, per pixel of the outline. If there are more, they
 * belong to the product itself or to a long shadow.
 */
const LEFT_OUT_MAX = 0.2
/** How much a gap, such as that of a handle, may differ from the backdrop. A label differs more. */
const GAP_DIFFERS = 8
/**
 * How thin a handle is, compared with its gap or with the whole product. What surrounds a label or
 * a white print is thicker.
 */
const HANDLE = { besideGap: 0.45, besideProduct: 0.18 }
/**
 * How much the thickness of a ring or a wreath may vary. A box with a label is thicker towards its
 * corners.
 */
const RING = 1.2
/**
 * How many marks dust and grain may leave in a gap, for each pixel at its rim. The letters of a
 * label leave more.
 */
const PRINTED = 0.2
/**
 * How far from a pixel at the edge the product's colour is looked for, in pixels. Further inside,
 * no shadow is mixed in.
 */
const REACH = 3

/** Cuts a product out of a photo with a plain backdrop. Returns null if that is not possible. */
export function cutOut(picture: OffscreenCanvas): OffscreenCanvas | null {
  const scale = Math.min(1, SMALL / Math.max(picture.width, picture.height))
  const width = Math.max(8, Math.round(picture.width * scale))
  const height = Math.max(8, Math.round(picture.height * scale))
  const small = contextOf(new OffscreenCanvas(width, height))
  small.imageSmoothingQuality = 'high'
  small.drawImage(picture, 0, 0, width, height)
  const image = small.getImageData(0, 0, width, height)
  const backdrop = readBackdrop(image)
  if (!backdrop.isPlain) return null
  const outline = findOutline(image, backdrop)
  const inside = withoutHoles(outline, image, backdrop)
  return isSure(inside, outline, image) ? followed(picture, inside, image, backdrop) : null
}

/** Marks the product with 1, including everything that it encloses except gaps. */
function withoutHoles(outline: Float32Array, image: ImageData, backdrop: Backdrop) {
  const { data, width, height } = image
  const inside = Uint8Array.from(outline, (value) => (value > 0.5 ? 1 : 0))
  const seen = new Uint32Array(inside.length)
  const colour = new Float32Array(3)
  const thin = HANDLE.besideProduct * Math.sqrt(inside.filter(Boolean).length)
  for (let first = 0; first < inside.length; first += 1) {
    if (inside[first] || seen[first]) continue
    const region = [first]
    const name = first + 1
    seen[first] = name
    let isOpen = false
    let differs = 0
    for (const at of region) {
      const [x, y] = [at % width, Math.floor(at / width)]
      if (x === 0 || y === 0 || x === width - 1 || y === height - 1) isOpen = true
      backdrop.at(x / width, y / height, colour)
      differs += [0, 1, 2].reduce(
        (sum, channel) => sum + Math.abs((data[4 * at + channel] ?? 0) - (colour[channel] ?? 0)),
        0,
      )
      for (const next of [
        x > 0 ? at - 1 : -1,
        x < width - 1 ? at + 1 : -1,
        at - width,
        at + width,
      ]) {
        if (next < 0 || next >= inside.length || inside[next] || seen[next]) continue
        seen[next] = name
        region.push(next)
      }
    }
    const isEven = region.length > 12 && differs / (3 * region.length) < GAP_DIFFERS
    const isOwn = (at: number) => seen[at] === name
    const isGap = isEven && !isOpen && isSeenThrough(region, { inside, thin, isOwn }, image)
    if (!isOpen && !isGap) for (const at of region) inside[at] = 1
  }
  return inside
}

interface Around {
  inside: Uint8Array
  /** The largest thickness of the product's handles, in pixels. */
  thin: number
  isOwn: (at: number) => boolean
}

/** Whether an enclosed region is a gap, seen through a handle or a ring, and not a white label. */
function isSeenThrough(region: readonly number[], around: Around, { data, width }: ImageData) {
  const { inside, thin, isOwn } = around
  const far = Math.max(thin, HANDLE.besideGap * Math.sqrt(region.length))
  let [thinSides, rim, marks, behind] = [0, 0, 0, 0]
  for (const step of [1, -1, width, -width]) {
    let [thinner, thicker] = [0, 0]
    for (const at of region) {
      const steps = productBehind(at, step, inside)
      if (steps === 0) {
        const isWithin = [-2, -1, 1, 2, 3].every((each) => isOwn(at + each * step))
        if (isWithin && differ(data, at, at + step) > HARD_EDGE) marks += 1
        continue
      }
      rim += 1
      // The region continues here, as a label does behind a letter, or a gap behind leaves.
      if (isOwn(at + step * (steps + 1))) behind += 1
      else if (steps >= far) thicker += 1
      else thinner += 1
    }
    // Where a handle bends, a row of pixels runs through more of it, so a quarter of thin places is
    // enough.
    if (3 * thinner > thicker) thinSides += 1
  }
  // A white letter is a small region that continues behind the spaces between its own strokes.
  const isLetter = region.length < thin ** 2 && marks + behind > PRINTED * rim
  if (isLetter || !(thinSides > 2 || isInRing(region, around, width))) return false
  return marks + apartIn(region, inside, width) < PRINTED * rim
}

function isInRing(region: readonly number[], { inside, isOwn }: Around, width: number) {
  const thickness = [1, width, width + 1, width - 1].map((step) => {
    const runs = [step, -step].flatMap((each) =>
      region.flatMap((at) => {
        const steps = productBehind(at, each, inside)
        return steps === 0 || isOwn(at + each * (steps + 1)) ? [] : steps
      }),
    )
    const isDiagonal = step > 1 && step !== width
    const sum = runs.reduce((all, steps) => all + steps, 0)
    return ((isDiagonal ? Math.SQRT2 : 1) * sum) / runs.length
  })
  return Math.max(...thickness) < RING * Math.min(...thickness)
}

/**
 * Counts the pixels at the region's rim that are not connected to its surroundings, such as the
 * letters and pictures on a label.
 */
function apartIn(region: readonly number[], inside: Uint8Array, width: number) {
  const beside = (at: number) =>
    [at + 1, at - 1, at + width, at - width].filter((next) => inside[next])
  const rim = region.flatMap(beside)
  const joined = new Set(rim.slice(0, 1))
  for (const at of joined) for (const next of beside(at)) joined.add(next)
  return rim.filter((at) => !joined.has(at)).length
}

/** How many pixels of the product follow a pixel of a gap or a label, in one direction. */
function productBehind(at: number, step: number, inside: Uint8Array) {
  let steps = 0
  while (inside[at + step * (steps + 1)]) steps += 1
  return steps
}

/** How much the colours of two pixels differ. */
const differ = (data: Uint8ClampedArray, one: number, other: number) =>
  Math.hypot(
    (data[4 * one] ?? 0) - (data[4 * other] ?? 0),
    (data[4 * one + 1] ?? 0) - (data[4 * other + 1] ?? 0),
    (data[4 * one + 2] ?? 0) - (data[4 * other + 2] ?? 0),
  )

function isSure(inside: Uint8Array, outline: Float32Array, { data, width, height }: ImageData) {
  let [area, onEdge, border, clear, leftOut] = [0, 0, 0, 0, 0]
  const beside = BESIDE.flatMap((far) => [-far, far, -far * width, far * width])
  for (let y = 2; y < height - 2; y += 1) {
    for (let x = 2; x < width - 2; x += 1) {
      const at = y * width + x
      if (!inside[at]) {
        const isApart = beside.every((step) => !inside[at + step])
        if (isApart && Math.max(differ(data, at, at + 1), differ(data, at, at + width)) > HARD_EDGE)
          leftOut += 1
        continue
      }
      area += 1
      if (x === 2 || y === 2 || x === width - 3 || y === height - 3) onEdge += 1
      for (const step of [1, -1, width, -width]) {
        if (inside[at + step]) continue
        border += 1
        if (differ(data, at - step, at + 2 * step) > CONTRAST) clear += 1
      }
    }
  }
  const share = area / inside.length
  return (
    share > SHARE[0] &&
    share < SHARE[1] &&
    outline.filter((value) => value > 0.1 && value < 0.9).length < UNSURE_MAX * area &&
    onEdge < ON_EDGE_MAX * 2 * (width + height) &&
    clear > CLEAR_SHARE * border &&
    // Steel has the colours of a shadow. Without this check, shears would lose their blades.
    leftOut < LEFT_OUT_MAX * border
  )
}

/** Refines the outline: near it, each pixel is as opaque as its colour suggests. */
function followed(
  picture: OffscreenCanvas,
  inside: Uint8Array,
  { data, width, height }: ImageData,
  backdrop: Backdrop,
) {
  const { width: wide, height: high } = picture
  // The product's colours, extended beyond its edge, and the position of the edge.
  const colours = new ImageData(width, height)
  const near = new ImageData(width, height)
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const at = y * width + x
      const sums = [0, 0, 0]
      let count = 0
      let around = 0
      for (let dy = -REACH; dy <= REACH; dy += 1) {
        for (let dx = -REACH; dx <= REACH; dx += 1) {
          const other = (y + dy) * width + x + dx
          if (x + dx < 0 || x + dx >= width || !inside[other]) continue
          if (Math.abs(dx) < 2 && Math.abs(dy) < 2) around += 1
          const isDeep =
            inside[other - 1] && inside[other + 1] && inside[other - width] && inside[other + width]
          const weight = isDeep ? 1 : 0.01
          count += weight
          for (const channel of [0, 1, 2])
            sums[channel] = (sums[channel] ?? 0) + weight * (data[4 * other + channel] ?? 0)
        }
      }
      for (const channel of [0, 1, 2])
        colours.data[4 * at + channel] = count > 0 ? (sums[channel] ?? 0) / count : 0
      // Transparent where no colour is known, so that none is mixed in when the copy is enlarged.
      colours.data[4 * at + 3] = count > 0 ? 255 : 0
      // 0 is surely backdrop and 255 surely product.
      near.data[4 * at] = Math.round((255 * around) / 9)
      near.data[4 * at + 3] = 255
    }
  }
  const large = (small: ImageData) => {
    const from = new OffscreenCanvas(width, height)
    contextOf(from).putImageData(small, 0, 0)
    const context = contextOf(new OffscreenCanvas(wide, high))
    context.imageSmoothingQuality = 'high'
    context.drawImage(from, 0, 0, wide, high)
    return context.getImageData(0, 0, wide, high).data
  }
  const [own, sure] = [large(colours), large(near)]
  const cut = new OffscreenCanvas(wide, high)
  const context = contextOf(cut)
  context.drawImage(picture, 0, 0)
  const image = context.getImageData(0, 0, wide, high)
  const pixels = image.data
  const colour = new Float32Array(3)
  for (let at = 0; at < wide * high; at += 1) {
    const known = sure[4 * at] ?? 0
    if (known > 250) continue
    if (known < 5) {
      pixels[4 * at + 3] = 0
      continue
    }
    backdrop.at((at % wide) / wide, Math.floor(at / wide) / high, colour)
    const here = at * 4
    const { product, back } = edgeParts(
      [pixels[here] ?? 0, pixels[here + 1] ?? 0, pixels[here + 2] ?? 0],
      [own[here] ?? 0, own[here + 1] ?? 0, own[here + 2] ?? 0],
      colour,
    )
    const share = Math.min(1, Math.max(0, (product / (product + back || 1) - 0.12) / 0.76))
    pixels[here + 3] = 255 * share
    // Removes the rest of the backdrop's colour, which would show as a rim.
    if (share > 0.02 && share < 1) {
      for (let channel = 0; channel < 3; channel += 1) {
        const rest = (colour[channel] ?? 0) * Math.min(back, 1 - share)
        pixels[here + channel] = ((pixels[here + channel] ?? 0) - rest) / share
      }
    }
  }
  context.putImageData(image, 0, 0)
  return cut
}
