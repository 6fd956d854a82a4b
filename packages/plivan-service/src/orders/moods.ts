import { means, sensesIn } from '../words/senses.ts'

/** The kinds of music that the service has. */
export const MOODS = ['calm', 'warm', 'bright', 'playful', 'dramatic'] as const
export type Mood = (typeof MOODS)[number]

/** The music that some words name, or undefined for music that the service does not have. */
export function moodNamed(words: string) {
  const named = sensesIn(words, []).find((sense) => means(sense, 'mood'))
  return MOODS.find((mood) => mood === named?.means.mood)
}

/** The next kind of music, for an operator who does not like the present one. */
export const moodAfter = (music: string | null | undefined) =>
  MOODS[(MOODS.indexOf(moodNamed(music ?? '') ?? 'warm') + 1) % MOODS.length]
