import { FONTS, fontUrl } from '@plivan/ui/overlays/fonts.ts'
import { dataAddress } from './own-address.ts'

/** The `@font-face` rules of some font families, with the font files embedded. */
export async function fontFaces(families: string) {
  const used = FONTS.filter(({ family }) => families.includes(family))
  const rules = await Promise.all(
    used.map(async (font) => {
      const file = await (await fetch(fontUrl(font))).blob()
      return `@font-face{font-family:"${font.family}";font-weight:${font.weight};src:url(${await dataAddress(file)})}`
    }),
  )
  return rules.join('')
}
