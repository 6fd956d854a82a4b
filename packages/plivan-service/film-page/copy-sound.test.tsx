import { sourceTimeAt } from '@plivan/ui/overlays/painting.ts'
import {
  ALL_FORMATS,
  BufferSource,
  BufferTarget,
  EncodedAudioPacketSource,
  type EncodedPacket,
  EncodedPacketSink,
  Input,
  type InputAudioTrack,
  Mp4OutputFormat,
  Output,
} from 'mediabunny'
import { expect, test } from 'vitest'
import { copySound } from './copy-sound.ts'

const video = new URL('../media/videos/amber-and-cedar-october.mp4', import.meta.url).href
const clips = [
  { id: 'first', in: 0, out: 2 },
  { id: 'later', in: 5, out: 6 },
  { id: 'again', in: 1, out: 3 },
]

test.each([
  [0, 5],
  [0.1, 4.9],
  [1.5, 3],
  [2.5, 1.5],
])('sound that begins at %d s keeps %d s, in sync with the pictures', async (begins, seconds) => {
  const sound = await soundFrom(begins)
  const packets = await packetsOf(sound)
  const copied = await packetsOf(await written((target) => copySound(sound, target, clips)))

  const length = packets[0]?.duration ?? 0
  expect(copied.length * length).toBeCloseTo(seconds, 1)
  for (const { timestamp, data } of copied) {
    const at = sourceTimeAt(clips, timestamp + length / 2) - length / 2
    const near = packets.filter((packet) => Math.abs(packet.timestamp - at) < length)
    expect(near.map((packet) => packet.data)).toContainEqual(data)
  }
})

/** The sound of a test video, delayed by this many seconds. */
async function soundFrom(second: number) {
  const track = await soundOf(await (await fetch(video)).arrayBuffer())
  const decoderConfig = (await track.getDecoderConfig()) ?? undefined
  const packets = (await packetsOf(track)).filter(({ timestamp }) => timestamp >= 0)
  return written(async (target) => {
    for (const packet of packets) {
      const timestamp = packet.timestamp + second
      await target.add(packet.clone({ timestamp }), { decoderConfig })
    }
  })
}

async function written(write: (target: EncodedAudioPacketSource) => Promise<void>) {
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat(), target })
  const sound = new EncodedAudioPacketSource('aac')
  output.addAudioTrack(sound)
  await output.start()
  await write(sound)
  await output.finalize()
  return soundOf(target.buffer ?? new ArrayBuffer())
}

async function soundOf(file: ArrayBuffer) {
  const input = new Input({ source: new BufferSource(file), formats: ALL_FORMATS })
  const track = await input.getPrimaryAudioTrack()
  if (!track) throw new Error('There is no sound')
  return track
}

async function packetsOf(track: InputAudioTrack) {
  const packets: EncodedPacket[] = []
  for await (const packet of new EncodedPacketSink(track).packets()) packets.push(packet)
  return packets
}
