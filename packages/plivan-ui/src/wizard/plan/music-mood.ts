import { BRIEF_LABELS } from '@plivan/contract/brief-labels.ts'

const MOODS = ['calm', 'bright', 'warm', 'upbeat', 'playful', 'dreamy', 'dramatic', 'cosy', 'quiet']

const MUSIC_LINE = new RegExp(`^${BRIEF_LABELS.music}:[^\\S\\n]*(\\S.*)$`, 'im')
const MOOD = new RegExp(`\\b(${MOODS.join('|')})\\b`, 'i')
const NO_MUSIC = /\b(?:no|without(?: any)?) music\b/i

/** The music mood in the notes, on its own line or in a sentence. "No music, quiet" names none. */
export const musicMoodOf = (notes: string) =>
  (MUSIC_LINE.exec(notes) ?? (NO_MUSIC.test(notes) ? null : MOOD.exec(notes)))?.[1]
    ?.trim()
    .toLowerCase()

/** Adds a mood to the notes on a separate line. */
export const notesWithMusic = (notes: string, mood: string) =>
  [notes.trimEnd(), `${BRIEF_LABELS.music}: ${mood}`].filter(Boolean).join('\n')
