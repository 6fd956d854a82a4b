import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { InputAudioTrack } from 'mediabunny'

/** Draws one frame of the source into a box. */
export type DrawFrame = (context: OffscreenCanvasRenderingContext2D, box: Box) => void

/** What text is put on. */
export interface Source {
  duration: number
  width: number
  height: number
  frameRate: number
  /** The frames at these seconds. Each is gone when the next one comes. */
  frames: (seconds: number[]) => AsyncIterable<DrawFrame>
  sound: InputAudioTrack | null
  /** The parts of the sound, where it is not cut like the pictures. */
  soundClips?: readonly LibraryTextClip[]
}
