import { clipsDuration, locate } from '../../kit/player/clips.ts'
import type { EditorDocument } from '../document/editor-document.ts'

/** The part of the source that plays at a second of the finished video, or null. */
export const partUnder = ({ clips }: EditorDocument, seconds: number) =>
  clipsDuration(clips) > 0 ? ({ kind: 'clip', id: locate(clips, seconds).clip.id } as const) : null
