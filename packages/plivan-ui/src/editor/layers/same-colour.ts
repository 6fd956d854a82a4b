/** "#F0a" and "#ff00aa" are the same colour. */
export const sameColour = (a: string, b: string) => longHex(a) === longHex(b)

export function longHex(value: string) {
  const hex = value.trim().toLowerCase()
  return hex.length <= 5 ? hex.replaceAll(/[\da-f]/g, '$&$&') : hex
}
