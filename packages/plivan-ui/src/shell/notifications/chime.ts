/** Two soft notes, a fifth apart. Each fades out over twice its length. */
const CHIME_NOTES = [
  { at: 0, seconds: 0.2, hz: 659.25 },
  { at: 0.12, seconds: 0.34, hz: 987.77 },
]
const CHIME_GAIN = 0.12
/** Nearly silent, because an exponential ramp can neither start nor end at zero. */
const SILENCE = 0.0001
const ATTACK_S = 0.01
const LENGTH_S = Math.max(...CHIME_NOTES.map(({ at, seconds }) => at + 2 * seconds))

export function createChime(createContext = () => new AudioContext()) {
  let context: AudioContext | undefined
  let endsAt = 0

  /** Browsers let a page play sound only after the operator has clicked or typed in it. */
  async function running() {
    if (!context || context.state === 'closed') {
      context = createContext()
      endsAt = 0
    }
    if (context.state !== 'running') await context.resume()
    return context
  }

  function ring(audio: AudioContext) {
    // Events in quick succession ring only once.
    if (audio.currentTime < endsAt) return
    endsAt = audio.currentTime + LENGTH_S
    for (const note of CHIME_NOTES) ringNote(audio, note)
  }

  return {
    /** Must be called from a click or a key press, because browsers allow sound only then. */
    unlock: () => running().then(noop, noop),
    /** Does nothing if sound is unavailable. */
    play: () => running().then(ring).catch(noop),
  }
}

const noop = () => {}

function ringNote(audio: AudioContext, { at, seconds, hz }: (typeof CHIME_NOTES)[number]) {
  const start = audio.currentTime + at
  const end = start + 2 * seconds
  const tone = new OscillatorNode(audio, { type: 'sine', frequency: hz })
  const loudness = new GainNode(audio, { gain: SILENCE })
  loudness.gain.setValueAtTime(SILENCE, start)
  loudness.gain.exponentialRampToValueAtTime(CHIME_GAIN, start + ATTACK_S)
  loudness.gain.exponentialRampToValueAtTime(SILENCE, end)
  tone.connect(loudness).connect(audio.destination)
  tone.start(start)
  tone.stop(end)
}
