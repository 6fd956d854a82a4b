import { readFileSync } from 'node:fs'
import { mimeOf } from '../mimes.ts'
import { placeWords, type Words } from './place-words.ts'
import { type Room, roomOf } from './rooms.ts'

const SIZES = {
  '9:16': { width: 720, height: 1280 },
  '4:5': { width: 720, height: 900 },
  '1:1': { width: 720, height: 720 },
  '16:9': { width: 1280, height: 720 },
}

interface Sketch {
  /** Null for a picture with only words. */
  photo: string | null
  shape: keyof typeof SIZES
  look: number
  words: string
  font: string
}

/** Draws a quick sketch of an ad: the product in front of a wall, and the words. */
export function drawPicture({ photo, shape, look, words, font }: Sketch) {
  const size = SIZES[shape]
  const { width, height } = size
  const placed = placeWords(words, size)
  const room = roomOf(look)
  // Cut-outs show the product alone. Other photos have their own background.
  const isAlone = photo?.includes('cut-outs') ?? true
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">
<style>@font-face{font-family:Words;font-weight:100 900;src:url(${dataOf(font)})}text{font-family:Words,sans-serif;font-weight:680;letter-spacing:-.03em}</style>
${isAlone ? inRoom({ photo, room, placed, ...size }) : wholePhoto({ photo, room, placed, ...size })}
${placed.lines
  .map(
    ({ text, x, y }) =>
      `<text x="${x}" y="${y}" font-size="${placed.size}" text-anchor="${placed.anchor}" fill="${isAlone ? room.ink : '#fff'}">${escaped(text)}</text>`,
  )
  .join('\n')}
</svg>`
}

interface Scene {
  photo: string | null
  room: Room
  placed: Words
  width: number
  height: number
}

function inRoom({ photo, room, placed: { free }, width, height }: Scene) {
  const box = { x: free.x + 0.12 * free.width, y: free.y + 0.06 * free.height }
  const [w, h] = [0.76 * free.width, 0.78 * free.height]
  const [middle, floor] = [box.x + w / 2, box.y + h]
  return `<defs>
<linearGradient id="wall" x2="0" y2="1"><stop stop-color="${room.wall}"/><stop offset=".68" stop-color="${room.light}"/><stop offset=".76" stop-color="${room.floor}"/></linearGradient>
<filter id="soft" x="-50%" y="-200%" width="200%" height="500%"><feGaussianBlur stdDeviation="14"/></filter>
</defs>
<rect width="${width}" height="${height}" fill="url(#wall)"/>
${photo ? `<ellipse cx="${middle + 0.04 * w}" cy="${floor}" rx="${0.3 * w}" ry="${0.03 * w}" opacity=".4" filter="url(#soft)"/><image href="${dataOf(photo)}" x="${box.x}" y="${box.y}" width="${w}" height="${h}" preserveAspectRatio="xMidYMax"/>` : ''}`
}

/** Shows the whole photo, darkened behind the words, which are above or beside the product. */
function wholePhoto({ photo, placed: { anchor, lines }, width, height }: Scene) {
  const isBeside = anchor === 'start'
  const [w, h] = isBeside ? [0.6 * width, height] : [width, 0.6 * height]
  const shade = `<linearGradient id="shade" ${isBeside ? '' : 'x2="0" y2="1"'}><stop stop-opacity=".55"/><stop offset="1" stop-opacity="0"/></linearGradient><rect width="${w}" height="${h}" fill="url(#shade)"/>`
  return `<rect width="${width}" height="${height}" fill="#e9e5de"/>
${photo ? `<image href="${dataOf(photo)}" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice"/>` : ''}
${lines.length > 0 ? shade : ''}`
}

const dataOf = (path: string) =>
  `data:${mimeOf(path)};base64,${readFileSync(path).toString('base64')}`

const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
