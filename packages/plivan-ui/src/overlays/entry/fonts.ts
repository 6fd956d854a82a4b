/** The fonts of the looks, with the files for their Latin letters. */
export const FONTS = [
  { family: 'Inter', file: 'inter-vf-latin-wght-normal.woff2', weight: '100 900' },
  { family: 'Anton', file: 'anton-latin-400-normal.woff2', weight: '400' },
  { family: 'Archivo Black', file: 'archivo-black-latin-400-normal.woff2', weight: '400' },
  { family: 'Montserrat', file: 'montserrat-latin-900-normal.woff2', weight: '900' },
  { family: 'Bagel Fat One', file: 'bagel-fat-one-latin-400-normal.woff2', weight: '400' },
  { family: 'Fraunces', file: 'fraunces-latin-wght-normal.woff2', weight: '100 900' },
  {
    family: 'Bricolage Grotesque',
    file: 'bricolage-grotesque-latin-wght-normal.woff2',
    weight: '200 800',
  },
  { family: 'Instrument Serif', file: 'instrument-serif-latin-400-normal.woff2', weight: '400' },
  { family: 'Permanent Marker', file: 'permanent-marker-latin-400-normal.woff2', weight: '400' },
  { family: 'Silkscreen', file: 'silkscreen-latin-400-normal.woff2', weight: '400' },
  { family: 'Space Mono', file: 'space-mono-latin-700-normal.woff2', weight: '700' },
  { family: 'DM Mono', file: 'dm-mono-latin-500-normal.woff2', weight: '500' },
  { family: 'Bebas Neue', file: 'bebas-neue-latin-400-normal.woff2', weight: '400' },
  { family: 'Caprasimo', file: 'caprasimo-latin-400-normal.woff2', weight: '400' },
  { family: 'Tilt Neon', file: 'tilt-neon-latin-400-normal.woff2', weight: '400' },
  { family: 'Courier Prime', file: 'courier-prime-latin-700-normal.woff2', weight: '700' },
  { family: 'Oswald', file: 'oswald-latin-wght-normal.woff2', weight: '200 700' },
  { family: 'Syne', file: 'syne-latin-wght-normal.woff2', weight: '400 800' },
  {
    family: 'Big Shoulders Display',
    file: 'big-shoulders-display-latin-wght-normal.woff2',
    weight: '100 900',
  },
  { family: 'Rubik Mono One', file: 'rubik-mono-one-latin-400-normal.woff2', weight: '400' },
  { family: 'Righteous', file: 'righteous-latin-400-normal.woff2', weight: '400' },
  { family: 'Poppins', file: 'poppins-latin-800-normal.woff2', weight: '800' },
  { family: 'Lilita One', file: 'lilita-one-latin-400-normal.woff2', weight: '400' },
  { family: 'Abril Fatface', file: 'abril-fatface-latin-400-normal.woff2', weight: '400' },
]

const FONT_URLS = import.meta.glob<string>('../looks/fonts/*.woff2', {
  query: '?url',
  import: 'default',
  eager: true,
})

export function fontUrl({ file }: { file: string }) {
  const url = FONT_URLS[`../looks/fonts/${file}`]
  if (!url) throw new Error(`text-overlays: no URL for font file ${file}`)
  return url
}

const loads = new WeakMap<FontFaceSet, Promise<unknown>>()

/** Resolves when the fonts of the looks are loaded. Fonts that fail to load are skipped. */
export function loadFonts(): Promise<unknown> {
  if (typeof document === 'undefined' || typeof FontFace === 'undefined') return Promise.resolve()
  const known = loads.get(document.fonts)
  if (known) return known
  const load = Promise.all(FONTS.map(loadFont)).then(() => document.fonts.ready)
  loads.set(document.fonts, load)
  return load
}

async function loadFont(font: (typeof FONTS)[number]) {
  const { family, weight } = font
  const face = new FontFace(family, `url(${fontUrl(font)})`, {
    weight,
    style: 'normal',
    display: 'block',
  })
  await face.load().then(
    (loaded) => document.fonts.add(loaded),
    () => {},
  )
}
