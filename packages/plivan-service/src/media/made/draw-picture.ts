import { readFileSync } from 'node:fs'
import { mimeOf } from '../mimes.ts'
import { placeWords, type Words } from './place-words.ts'
import { roomOf } from './rooms.ts'

/** The size of a picture in each shape. */
export const PICTURE_SIZES = {
  '9:16': { width: 1080, height: 1920 },
  '4:5': { width: 1080, height: 1350 },
  '1:1': { width: 1080, height: 1080 },
  '16:9': { width: 1920, height: 1080 },
}

interface Drawn {
  /** Without one the words stand alone. */
  photo: string | null
  shape: keyof typeof PICTURE_SIZES
  look: number
  words: string
  /** The shop's photos have an even, light background, which can take a colour. */
  isFromShop: boolean
  font: string
}

/** How near the camera stands. */
const DISTANCES = [1, 1.12, 0.94, 1.06]

/** Draws a still ad: the product, the light, and the words exactly as they were ordered. */
export function drawPicture({ photo, shape, look, words, isFromShop, font }: Drawn) {
  const size = PICTURE_SIZES[shape]
  const placed = placeWords(words, size)
  const near = DISTANCES[look % DISTANCES.length] ?? 1
  const scene = isFromShop ? inRoom : wholePhoto
  const { width, height } = size
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">
<style>@font-face{font-family:Words;font-weight:100 900;src:url(${dataOf(font)})}text{font-family:Words,sans-serif;font-weight:680;letter-spacing:-.03em}</style>
${scene({ photo: photo && dataOf(photo), look, near, placed, ...size })}
${placed.lines
  .map(
    ({ text, x, y }) =>
      `<text x="${x}" y="${y}" font-size="${placed.size}" text-anchor="${placed.anchor}" fill="${isFromShop ? '#1f1a17' : '#fff'}">${escaped(text)}</text>`,
  )
  .join('\n')}
</svg>`
}

interface Scene {
  photo: string | null
  look: number
  near: number
  placed: Words
  width: number
  height: number
}

/** The product leaves its white studio for a coloured one. */
function inRoom({ photo, look, near, placed, width, height }: Scene) {
  const { free } = placed
  // A product fills about two thirds of its photo.
  const side = Math.min(free.width * 1.1, free.height * 1.3) * (placed.lines.length > 0 ? 1 : near)
  const place = `x="${free.x + (free.width - side) / 2}" y="${free.y + (free.height - side) / 2}" width="${side}" height="${side}"`
  return `<defs>
${lightIn(look)}
<radialGradient id="fade" r=".5"><stop offset=".6" stop-color="#fff"/><stop offset="1" stop-color="#000"/></radialGradient>
<filter id="white" color-interpolation-filters="sRGB"><feComponentTransfer><feFuncR type="linear" slope="1.03"/><feFuncG type="linear" slope="1.05"/><feFuncB type="linear" slope="1.1"/></feComponentTransfer></filter>
<mask id="soft"><rect ${place} fill="url(#fade)"/></mask>
</defs>
<rect width="${width}" height="${height}" fill="url(#light)"/>
${photo ? `<g mask="url(#soft)" style="mix-blend-mode:multiply"><image href="${photo}" ${place} filter="url(#white)"/></g>` : ''}`
}

function lightIn(look: number) {
  const { wall, light } = roomOf(look)
  return `<radialGradient id="light" cy=".6" r=".8"><stop stop-color="${light}"/><stop offset="1" stop-color="${wall}"/></radialGradient>`
}

/**
 * Somebody's own photo keeps its background, and one without any stands in a coloured room. A wide
 * picture would show only a strip of it, so that the whole photo lies on a soft copy of itself.
 */
function wholePhoto({ photo, look, near, placed, width, height }: Scene) {
  // It reaches the edges from wherever the camera stands.
  const scale = near / Math.min(...DISTANCES)
  const [wide, high] = [width * scale, height * scale]
  const isWide = width > height
  const { free } = placed
  return `<defs>${lightIn(look)}<filter id="far"><feGaussianBlur stdDeviation="70"/></filter></defs>
<rect width="${width}" height="${height}" fill="url(#light)"/>
<image href="${photo}" x="${(width - wide) / 2}" y="${(height - high) / 2}" width="${wide}" height="${high}" preserveAspectRatio="xMidYMid slice" ${isWide ? 'filter="url(#far)"' : ''}/>
${isWide ? `<image href="${photo}" x="${free.x}" y="${free.y}" width="${free.width}" height="${free.height}"/>` : ''}
${placed.lines.length > 0 ? shadeBehind(placed, width, height) : ''}`
}

/** Darkens the photo where the words stand: above the product, or beside it. */
function shadeBehind({ anchor }: Words, width: number, height: number) {
  const isBeside = anchor === 'start'
  const [w, h] = isBeside ? [0.6 * width, height] : [width, 0.6 * height]
  const down = isBeside ? '' : 'x2="0" y2="1"'
  return `<linearGradient id="shade" ${down}><stop stop-opacity=".55"/><stop offset="1" stop-opacity="0"/></linearGradient>
<rect width="${w}" height="${h}" fill="url(#shade)"/>`
}

const dataOf = (path: string) =>
  `data:${mimeOf(path)};base64,${readFileSync(path).toString('base64')}`

const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
