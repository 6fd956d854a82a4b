import { ALL_FORMATS, BlobSource, Input } from 'mediabunny'
import { expect, test } from 'vitest'
import type { PhotoFilmJob } from '../../src/films/film-job.ts'
import { contextOf } from './canvas-of.ts'
import { drawPhotoFilm } from './draw-photo-film.ts'

const job: PhotoFilmJob = {
  media: 'photo film',
  part: 'film',
  photo: new URL('../../media/cut-outs/stone-teapot.webp', import.meta.url).href,
  music: new URL('../../media/music/warm.m4a', import.meta.url).href,
  width: 180,
  height: 320,
  seconds: 4,
  look: 0,
  logo: null,
  scene: 'studio',
  manner: {},
  words: {
    lines: ['Tea?', 'Always.'],
    name: 'Stone teapot',
    price: '$76',
    call: 'Find it',
    shop: 'Tea & Co',
  },
}

test('a photo becomes a film of the ordered shape and length, with music', async () => {
  const { file, ...shape } = await drawPhotoFilm(job, () => {})
  expect(shape).toMatchObject({ media: 'video', width: 180, height: 320, seconds: 4 })
  const film = new Input({ source: new BlobSource(file), formats: ALL_FORMATS })
  const sound = await film.getPrimaryAudioTrack()
  expect(await sound?.computeDuration()).toBeCloseTo(4, 1)
})

test('films of one photo do not begin alike, and each shows the product', async () => {
  const mug = new URL('../../media/cut-outs/speckle-mug.webp', import.meta.url).href
  const begin = async (look: number, photo = job.photo) => {
    const { file } = await drawPhotoFilm({ ...job, part: 'poster', look, photo }, () => {})
    return pixelsOf(file)
  }
  const films = await Promise.all([0, 1, 2, 3].map((look) => begin(look)))
  for (const [look, film] of films.entries()) {
    for (const other of [...films.slice(look + 1), await begin(look, mug)]) {
      expect(shareThatDiffers(film, other)).toBeGreaterThan(0.08)
    }
  }
})

test('a light or dark film also changes a photo that keeps its own background', async () => {
  const photo = new URL('../../media/products/fluted-vase.webp', import.meta.url).href
  const lightOf = async (manner: PhotoFilmJob['manner']) => {
    const whole = { ...job, part: 'poster', seconds: 15, photo, manner } as const
    const { file } = await drawPhotoFilm(whole, () => {})
    const pixels = await pixelsOf(file)
    return Array.from(pixels).reduce((sum, value) => sum + value, 0) / pixels.length
  }
  const usual = await lightOf({})
  expect(await lightOf({ tone: 'light' })).toBeGreaterThan(usual + 5)
  expect(await lightOf({ tone: 'dark' })).toBeLessThan(usual - 5)
})

test.each([
  ['as tall as the picture', 1, [], 0.08],
  ['much wider', 2.4, [], 0.08],
  // Half of the picture is reserved for the words, so a smaller share of it can differ.
  ['much taller, beside words', 0.5, ['Tea?'], 0.05],
])(
  'no two pictures of a photo with its own background are alike: %s',
  async (_, wider, lines, least) => {
    const photo = new URL('../../media/products/potted-fern.webp', import.meta.url).href
    const height = Math.round(job.width * wider)
    const words = { ...job.words, lines }
    const draw = async (how: Partial<PhotoFilmJob>) => {
      const picture = { ...job, part: 'picture', photo, height, words, ...how } as const
      return pixelsOf((await drawPhotoFilm(picture, () => {})).file)
    }
    const pictures = await Promise.all([
      ...(['studio', 'room', 'close', 'gift', 'above'] as const).map((scene) => draw({ scene })),
      ...[1, 2].map((look) => draw({ look, manner: { isElsewhere: true } })),
    ])
    for (const [at, picture] of pictures.entries()) {
      for (const other of pictures.slice(at + 1))
        expect(shareThatDiffers(picture, other)).toBeGreaterThan(least)
    }
  },
)

test.each<[string, Partial<PhotoFilmJob>]>([
  ['brighter, where it was bright already', { manner: { tone: 'light' } }],
  ['from further away', { manner: { isNear: false } }],
  ['closer', { manner: { isNear: true } }],
  ['with its words at the bottom', { words: { ...job.words, place: 'bottom' } }],
])(
  'a film of a product alone or of a busy photo visibly changes when it is made %s',
  async (_, asked) => {
    const busy = new URL('../../media/products/fluted-vase.webp', import.meta.url).href
    for (const photo of [job.photo, busy]) {
      const draw = async (change: Partial<PhotoFilmJob>) => {
        const poster = { ...job, part: 'poster', seconds: 15, photo, ...change } as const
        return pixelsOf((await drawPhotoFilm(poster, () => {})).file)
      }
      expect(shareThatDiffers(await draw({}), await draw(asked))).toBeGreaterThan(0.05)
    }
  },
)

test('a close film of a busy photo still changes when another place is asked for', async () => {
  const photo = new URL('../../media/products/fluted-vase.webp', import.meta.url).href
  const draw = async (look: number, isElsewhere: boolean) => {
    const manner = { isNear: true, isElsewhere }
    const poster = { ...job, part: 'poster', seconds: 15, photo, look, manner } as const
    return pixelsOf((await drawPhotoFilm(poster, () => {})).file)
  }
  expect(shareThatDiffers(await draw(0, false), await draw(1, true))).toBeGreaterThan(0.3)
})

test('a wide picture darkens a light photo behind its words', async () => {
  const white = new OffscreenCanvas(90, 120)
  const context = contextOf(white)
  context.fillStyle = 'white'
  context.fillRect(0, 0, 90, 120)
  const photo = URL.createObjectURL(await white.convertToBlob())
  const wide = { ...job, part: 'picture', photo, width: 320, height: 180 } as const
  const { file } = await drawPhotoFilm(wide, () => {})
  context.drawImage(await createImageBitmap(file), 0, 0, 90, 120)
  const [beside, behind] = [85, 2].map((x) => context.getImageData(x, 60, 1, 1).data[1] ?? 0)
  expect(beside).toBeGreaterThan(240)
  expect(behind).toBeLessThan(140)
})

test.each([
  ['a film', { part: 'poster', look: 1 }],
  ['a picture', { part: 'picture', scene: 'close' }],
] as const)('%s that is wide shows no part of a wide product behind its words', async (_, how) => {
  const green = new OffscreenCanvas(200, 100)
  const context = contextOf(green)
  context.fillStyle = '#00d000'
  context.fillRect(10, 10, 180, 80)
  const photo = URL.createObjectURL(await green.convertToBlob())
  const wide = { ...job, ...how, seconds: 15, photo, width: 320, height: 180 }
  const { file } = await drawPhotoFilm(wide, () => {})
  const drawn = contextOf(new OffscreenCanvas(320, 180))
  drawn.drawImage(await createImageBitmap(file), 0, 0)
  const greenIn = (from: number, to: number) => {
    const { data } = drawn.getImageData(from, 0, to - from, 180)
    const isGreen = (at: number) =>
      (data[at + 1] ?? 0) > 2 * Math.max(data[at] ?? 0, data[at + 2] ?? 0)
    return Array.from({ length: data.length / 4 }, (_, pixel) => isGreen(4 * pixel)).filter(Boolean)
      .length
  }
  expect(greenIn(0, 138)).toBe(0)
  expect(greenIn(138, 320)).toBeGreaterThan(5000)
})

/** Draws a green product, and returns the distance of each green pixel from the left edge. */
async function greenIn(scene: PhotoFilmJob['scene'], manner: PhotoFilmJob['manner']) {
  const green = new OffscreenCanvas(100, 100)
  const context = contextOf(green)
  context.fillStyle = '#00d000'
  context.fillRect(10, 10, 80, 80)
  const photo = URL.createObjectURL(await green.convertToBlob())
  const picture = { ...job, part: 'picture', photo, scene, manner } as const
  const pixels = Array.from(await pixelsOf((await drawPhotoFilm(picture, () => {})).file))
  return pixels.flatMap((value, at) =>
    at % 4 === 1 && value > 2 * (pixels[at - 1] ?? 0) ? Math.floor(at / 4) % job.width : [],
  )
}

test.each(['studio', 'room', 'close'] as const)(
  'a closer picture shows the product larger: %s',
  async (scene) => {
    const [near, usual] = [await greenIn(scene, { isNear: true }), await greenIn(scene, {})]
    expect(near.length).toBeGreaterThan(1.2 * usual.length)
  },
)

test('a close-up from above shows no further copies of the product', async () => {
  expect(Math.min(...(await greenIn('above', {})))).toBeLessThan(3)
  expect(Math.min(...(await greenIn('above', { isNear: true })))).toBeGreaterThan(3)
})

test.each([
  ['middle', 0.36],
  ['bottom', 0.76],
] as const)(
  'words in the colour of the product can be read on a close-up: at the %s',
  async (place, top) => {
    const product = contextOf(new OffscreenCanvas(80, 120))
    product.fillStyle = '#2b1608'
    product.fillRect(10, 10, 60, 100)
    const photo = URL.createObjectURL(await product.canvas.convertToBlob())
    const words = { ...job.words, lines: ['Good enough for guests'], place }
    const picture = { ...job, part: 'picture', scene: 'close', photo, words } as const
    const pixels = await pixelsOf((await drawPhotoFilm(picture, () => {})).file)
    const [from, to] = [top, top + 0.14].map(
      (share) => 4 * job.width * Math.round(share * job.height),
    )
    const behind = Array.from(pixels.slice(from, to)).filter((_, at) => {
      const x = Math.floor(at / 4) % job.width
      return at % 4 === 0 && x > 0.4 * job.width && x < 0.6 * job.width
    })
    expect(behind.filter((red) => red > 150).length / behind.length).toBeGreaterThan(0.3)
  },
)

test('a film that begins with a close-up shows both parts of a pair', async () => {
  const pair = new OffscreenCanvas(160, 100)
  const context = contextOf(pair)
  for (const x of [0, 120]) {
    context.fillStyle = '#888'
    context.fillRect(x, 0, 40, 100)
    context.fillStyle = '#00d000'
    context.fillRect(x + 15, 0, 10, 100)
  }
  const photo = URL.createObjectURL(await pair.convertToBlob())
  const film = { ...job, part: 'poster', seconds: 15, look: 1, photo } as const
  const { file } = await drawPhotoFilm(film, () => {})
  const pixels = Array.from(await pixelsOf(file))
  const greenIn = (from: number, to: number) =>
    pixels.filter((value, at) => {
      const x = Math.floor(at / 4) % job.width
      return at % 4 === 1 && x >= from && x < to && value > 120 && value > 2 * (pixels[at - 1] ?? 0)
    }).length
  expect(greenIn(0, 60)).toBeGreaterThan(300)
  expect(greenIn(120, 180)).toBeGreaterThan(300)
})

async function pixelsOf(file: Blob) {
  const context = new OffscreenCanvas(job.width, job.height).getContext('2d')
  context?.drawImage(await createImageBitmap(file), 0, 0)
  return context?.getImageData(0, 0, job.width, job.height).data ?? []
}

/** The share of pixels that differ between two pictures, judged by the green channel. */
function shareThatDiffers(one: ArrayLike<number>, other: ArrayLike<number>) {
  const greens = Array.from(one).filter((_, at) => at % 4 === 1)
  const differ = greens.filter((green, pixel) => Math.abs(green - (other[4 * pixel + 1] ?? 0)) > 12)
  return differ.length / greens.length
}
