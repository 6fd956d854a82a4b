import { pictureAddress } from '@plivan/contract/picture-address.ts'
import {
  PICTURE_ID_MAX,
  PICTURE_NAME,
  PICTURE_NAME_MAX,
  PICTURE_SOURCES,
} from '../entry/design-limits.ts'
import type { LayerPicture } from '../entry/layer.ts'
import { isRecord, lengthOf, refuse } from './read-values.ts'

/** Reads the picture of a layer. Refuses addresses that are not allowed for pictures. */
export function pictureOf(raw: unknown, where: string): LayerPicture {
  if (!isRecord(raw)) return refuse(`${where}: it has no picture.`)
  const src = pictureAddress(raw.src)
  if (!src) return refuse(`${where}: its picture's address must be an https link.`)
  const name = textOf(raw.name).replaceAll(/\s+/g, ' ') || PICTURE_NAME
  if (lengthOf(name) > PICTURE_NAME_MAX) {
    return refuse(`${where}: its name takes at most ${PICTURE_NAME_MAX} characters.`)
  }
  const id = textOf(raw.id)
  if (id.length > PICTURE_ID_MAX) return refuse(`${where}: its picture's id is too long.`)
  const from = PICTURE_SOURCES.find((known) => known === raw.from) ?? 'upload'
  return { id, src, name, from }
}

const textOf = (raw: unknown) => (typeof raw === 'string' ? raw.trim() : '')
