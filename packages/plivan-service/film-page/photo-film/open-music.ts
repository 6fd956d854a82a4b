import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { ALL_FORMATS, Input, UrlSource } from 'mediabunny'
import type { Source } from '../source.ts'

/** The length of the ending that every piece of music has. It begins on the first beat of a bar. */
export const ENDING_SECONDS = 4

/**
 * Opens a piece of music for a film of this length. The main part is repeated as often as
 * necessary, and the ending follows.
 */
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
