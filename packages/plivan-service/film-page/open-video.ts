import { ALL_FORMATS, Input, UrlSource, VideoSampleSink } from 'mediabunny'
import { FilmProblem } from '../src/films/film-problem.ts'
import type { Source } from './source.ts'

const FRAMES_A_SECOND_MAX = 30
/**
 * Screen recordings have fewer frames while nothing changes. Overlays still have to move smoothly,
 * so videos below this rate are drawn at the highest one.
 */
const FRAMES_A_SECOND_MIN = 23
/** The number of packets from which the frame rate is estimated. */
const COUNTED_PACKETS = 60
/** In seconds. Files round the times of frames, so a slightly later time finds the right one. */
const WITHIN_FRAME = 0.0001

export async function openVideo(address: string): Promise<Source> {
  const input = new Input({ source: new UrlSource(address), formats: ALL_FORMATS })
  const track = await input.getPrimaryVideoTrack().catch(() => null)
  if (!track || !(await track.canDecode())) throw new FilmProblem('The video could not be read.')
  const { averagePacketRate } = await track.computePacketStats(COUNTED_PACKETS)
  const frameRate = Math.min(FRAMES_A_SECOND_MAX, Math.round(averagePacketRate * 1000) / 1000)
  const written = (await track.getDurationFromMetadata()) ?? 0
  return {
    // The last frame may be shown for longer than its packet says. On the other hand, browsers
    // write a length that is far too short into videos that they record.
    duration: Math.max(written, await track.computeDuration()),
    width: await track.getDisplayWidth(),
    height: await track.getDisplayHeight(),
    frameRate: frameRate < FRAMES_A_SECOND_MIN ? FRAMES_A_SECOND_MAX : frameRate,
    async *frames(seconds) {
      // The pictures may begin later than the sound.
      const begins = await track.getFirstTimestamp()
      const times = seconds.map((second) => Math.max(second, begins) + WITHIN_FRAME)
      for await (const frame of new VideoSampleSink(track).samplesAtTimestamps(times)) {
        yield (context, { x, y, w, h }) => frame?.draw(context, x, y, w, h)
        frame?.close()
      }
    },
    sound: await input.getPrimaryAudioTrack(),
  }
}
