import { luminanceOf } from '../../lib/luminance.ts'
import { longHex } from '../layers/same-colour.ts'

/** The colours that most designs need. The operator can also choose any other colour. */
export const SWATCHES = [
  { name: 'White', hex: '#ffffff' },
  { name: 'Cream', hex: '#fff4e0' },
  { name: 'Yellow', hex: '#ffcf3f' },
  { name: 'Orange', hex: '#f49a3c' },
  { name: 'Red', hex: '#e2452c' },
  { name: 'Pink', hex: '#ff9db8' },
  { name: 'Sky', hex: '#8fb8ff' },
  { name: 'Navy', hex: '#1f3a68' },
  { name: 'Green', hex: '#2e5e41' },
  { name: 'Black', hex: '#17130f' },
]

/** The value for the browser's colour field, which does not support transparency. */
export const colourInputValue = (value: string) => longHex(value).slice(0, 7)

/** Whether a dark mark is visible on a colour. */
export function isLight(value: string) {
  const hex = colourInputValue(value)
  const [r = 0, g = 0, b = 0] = [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16))
  return luminanceOf(r, g, b) > 0.5
}
