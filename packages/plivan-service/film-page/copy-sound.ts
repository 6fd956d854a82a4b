import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { type EncodedAudioPacketSource, EncodedPacketSink, type InputAudioTrack } from 'mediabunny'

/**
 * Cuts the sound along with the video. The packets are copied without encoding them again, because
 * the browser may be unable to encode sound. Each packet is so short that the cuts cannot be heard.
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
    // If a clip's sound ends early, the gap is kept, so that the next clip's sound does not start
    // too soon.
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
