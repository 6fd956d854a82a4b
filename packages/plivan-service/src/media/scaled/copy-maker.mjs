import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import { parentPort } from 'node:worker_threads'
import { PhotonImage, resize, SamplingFilter } from '@cf-wasm/photon/node'
import { turnOf } from './camera-turn.mjs'

/*
 * A worker thread that makes smaller copies of pictures, so that the service stays responsive. It
 * receives `{ id, path, width, copy }` and answers with the copy's path, or null if the picture
 * needs no copy or cannot be read.
 */

const QUALITY = 84

parentPort?.on('message', ({ id, path, width, copy }) => {
  let made = null
  try {
    made = makeCopy(path, width, copy)
  } catch (error) {
    console.error(`There is no smaller copy of ${path}: ${String(error)}`)
  }
  parentPort?.postMessage({ id, made })
})

function makeCopy(path, width, copy) {
  const bytes = readFileSync(path)
  const turn = turnOf(bytes)
  const picture = PhotonImage.new_from_byteslice(bytes)
  const [wide, high] = [picture.get_width(), picture.get_height()]
  const shown = turn % 2 === 0 ? wide : high
  if (shown <= width) {
    picture.free()
    return null
  }
  const sideOf = (side) => Math.max(1, Math.round((side * width) / shown))
  const small = resize(picture, sideOf(wide), sideOf(high), SamplingFilter.CatmullRom)
  picture.free()
  const upright = turn === 0 ? small : turned(small, turn)
  const isClear = hasClearPixel(upright.get_raw_pixels())
  const made = `${copy}${isClear ? '.webp' : '.jpg'}`
  // Written under a temporary name, so that no incomplete picture is read. The name contains the
  // process id because several services may share a folder.
  const part = `${made}.${process.pid}.part`
  writeFileSync(part, isClear ? upright.get_bytes_webp() : upright.get_bytes_jpeg(QUALITY))
  upright.free()
  renameSync(part, made)
  return made
}

/** Every fourth value is the opacity of a pixel. There are millions, so this is a plain loop. */
function hasClearPixel(values) {
  for (let at = 3; at < values.length; at += 4) if (values[at] < 255) return true
  return false
}

/** Turns a picture clockwise by a number of quarter turns. */
function turned(picture, quarters) {
  const [width, height] = [picture.get_width(), picture.get_height()]
  const from = new Uint32Array(picture.get_raw_pixels().slice().buffer)
  picture.free()
  const to = new Uint32Array(from.length)
  const isAcross = quarters % 2 === 1
  const [wide, high] = isAcross ? [height, width] : [width, height]
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const [column, row] = [
        [x, y],
        [height - 1 - y, x],
        [width - 1 - x, height - 1 - y],
        [y, width - 1 - x],
      ][quarters]
      to[row * wide + column] = from[y * width + x]
    }
  }
  return new PhotonImage(new Uint8Array(to.buffer), wide, high)
}
