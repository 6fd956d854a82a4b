import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { type EncodedAudioPacketSource, EncodedPacketSink, type InputAudioTrack } from 'mediabunny'

/**
 * Cuts the sound along with the video. Its packets are copied as they are, one after another: the
 * browser may be unable to encode sound, and each packet is too short for a cut to be heard.
 */
export async function copySound(
  track: InputAudioTrack,
  target: EncodedAudioPacketSource,
  clips: readonly LibraryTextClip[],
) {
  const sink = new EncodedPacketSink(track)
  const decoderConfig = (await track.getDecoderConfig()) ?? undefined
  const first = await sink.getFirstPacket()
  const half = (first?.duration ?? 0) / 2
  let written = 0
  let end = 0
  for (const clip of clips) {
    const start = end
    end += clip.out - clip.in
    // Keeps the gap after a shorter sound, so that the next clip's sound does not start early.
    written = Math.max(written, start - half)
    let packet = await sink.getPacket(Math.max(0, clip.in + written - start) + half)
    // The sound may begin later than the pictures.
    if (!packet && first && first.timestamp < clip.out) {
      packet = first
      written = start + first.timestamp - clip.in
    }
    while (packet && written + half < end) {
      await target.add(packet.clone({ timestamp: written }), { decoderConfig })
      written += packet.duration
      packet = await sink.getNextPacket(packet)
    }
  }
  target.close()
}
