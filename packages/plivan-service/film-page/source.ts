import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { InputAudioTrack } from 'mediabunny'

/** Draws one frame of the source into the given box. */
export type DrawFrame = (context: OffscreenCanvasRenderingContext2D, box: Box) => void

/** The video or picture that text is drawn on. */
export interface Source {
  duration: number
  width: number
  height: number
  frameRate: number
  /** Yields the frames at the given times. Each frame is valid only until the next one is read. */
  frames: (seconds: number[]) => AsyncIterable<DrawFrame>
  sound: InputAudioTrack | null
  /** The parts of the sound to use, if they differ from those of the picture. */
  soundClips?: readonly LibraryTextClip[]
}
