import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { ALL_FORMATS, Input, UrlSource } from 'mediabunny'
import type { Source } from '../source.ts'

/** Every piece of music ends with a part of its own, which begins on a first beat. */
export const ENDING_SECONDS = 4

/** Opens a piece of music for a film of this length. It goes on as long as it must, and then ends. */
export async function openMusic(
  address: string | null,
  seconds: number,
): Promise<Pick<Source, 'sound' | 'soundClips'>> {
  if (address === null) return { sound: null }
  const input = new Input({ source: new UrlSource(address), formats: ALL_FORMATS })
  const sound = await input.getPrimaryAudioTrack()
  if (!sound) return { sound: null }
  const whole = Math.round(await sound.computeDuration())
  return { sound, soundClips: partsFor(seconds, whole) }
}

export function partsFor(seconds: number, whole: number): LibraryTextClip[] {
  const body = whole - ENDING_SECONDS
  const ending = Math.min(ENDING_SECONDS, seconds)
  const parts: LibraryTextClip[] = []
  for (let left = seconds - ending; left > 0; left -= body) {
    parts.push({ id: `part ${parts.length}`, in: 0, out: Math.min(left, body) })
  }
  return [...parts, { id: 'ending', in: body, out: body + ending }]
}
