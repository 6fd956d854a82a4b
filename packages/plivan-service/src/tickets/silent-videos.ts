import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import { fileNamedBy, mimeOf } from '../media/media-files.ts'
import type { App, Service } from '../module.ts'
import { callerOf } from '../session/account-session.ts'

const WITH_SOUND = '/api/media/'
const SILENT = '/api/silent-media/'

/** The result with its music bed on or off. */
export function withMusic(variant: Variant, on: boolean): Variant {
  if (!variant.url || (variant.music ?? 'none') === 'none') {
    return refuse('CONFLICT', 'There is no music in this.')
  }
  const url = on ? variant.url.replace(SILENT, WITH_SOUND) : variant.url.replace(WITH_SOUND, SILENT)
  return { ...variant, url, music: on ? 'on' : 'removed' }
}

/** Serves the shop's videos without their sound. */
export function silentVideos(app: App, service: Service) {
  app.get(`${SILENT}*`, ({ req }) => {
    callerOf(service, req.raw)
    const file = fileNamedBy(req.raw, SILENT)
    const source = service.media.pathOf(file)
    if (!source || mimeOf(file) !== 'video/mp4') return refuse('NOT_FOUND', 'No such film.')
    const copy = join(service.filesFolder, 'silent', file)
    if (!existsSync(copy)) {
      mkdirSync(dirname(copy), { recursive: true })
      writeFileSync(copy, withoutSound(readFileSync(source)))
    }
    return fileAnswer(req.raw, copy, 'video/mp4')
  })
}

/** Marks the sound tracks of an MP4 as free space, so that players pass them over. */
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

function boxesIn(bytes: Buffer, from: number, to: number) {
  const boxes: { type: string; start: number; end: number }[] = []
  for (let start = from; start + 8 <= to;) {
    const size = bytes.readUInt32BE(start)
    // 0 and 1 stand for sizes that small files have no use for.
    const end = size < 8 ? to : start + size
    boxes.push({ type: bytes.toString('latin1', start + 4, start + 8), start, end })
    start = end
  }
  return boxes
}
