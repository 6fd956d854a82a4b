import { existsSync, readFileSync } from 'node:fs'
import type { MusicState } from '@plivan/contract/records/media-states.ts'
import { boxesIn } from '../media/made/boxes.ts'
import { writeAtomically } from '../media/made/write-atomically.ts'
import type { PublicFiles } from '../media/public-files.ts'

const WITH_SOUND = 'shop/'
const SILENT = 'silent/'

/** The address of a film with or without its music. The silent copy is made when first needed. */
export function filmWithMusic(files: PublicFiles, url: string, on: boolean) {
  const film = files.nameAt(url)?.replace(SILENT, WITH_SOUND)
  if (!film || on) return film && files.addressOf(film)
  const silent = film.replace(WITH_SOUND, SILENT)
  const copy = files.pathOf(silent)
  if (!existsSync(copy)) writeAtomically(copy, withoutSound(readFileSync(files.pathOf(film))))
  return files.addressOf(silent)
}

/** Whether the film at this address has its music, has lost it, or never had any. */
export function musicAt(url: string, before: MusicState): MusicState {
  if (before === 'none') return before
  return url.includes(`/${SILENT}`) ? 'removed' : 'on'
}

/** Marks the sound tracks of an MP4 file as free space, so that players ignore them. */
export function withoutSound(video: Buffer) {
  const silent = Buffer.from(video)
  for (const film of boxesIn(silent, 0, silent.length)) {
    if (film.type !== 'moov') continue
    for (const track of boxesIn(silent, film.start + 8, film.end)) {
      const isSound = silent.subarray(track.start, track.end).includes('soun')
      if (track.type === 'trak' && isSound) silent.write('free', track.start + 4, 'latin1')
    }
  }
  return silent
}
