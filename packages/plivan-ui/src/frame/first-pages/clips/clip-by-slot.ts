const FILES = import.meta.glob<string>('./*.{mp4,webp}', {
  query: '?url',
  import: 'default',
  eager: true,
})

/** Clips that ship with the application and contain no words. Their files have the same names. */
export type ClipSlot =
  | 'zorvel-hold-talk'
  | 'zorvel-tilt'
  | 'home-in-use'
  | 'home-before-after'
  | 'kitchen-photo'
  | 'kitchen-macro'
  | 'kitchen-tilt'
  | 'kitchen-in-use'

export function clipBySlot(slot: ClipSlot) {
  const src = FILES[`./${slot}.mp4`]
  const poster = FILES[`./${slot}.webp`]
  return src && poster ? { src, poster } : undefined
}
