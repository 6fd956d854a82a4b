/*
 * Browsers write “lerværk.dk” as “xn--lervrk-sua.dk”. These are the parameters of that encoding
 * (Punycode, RFC 3492), which the application and the server decode here.
 */
const [BASE, T_MIN, T_MAX, SKEW, DAMP] = [36, 1, 26, 38, 700]
const DIGITS = 'abcdefghijklmnopqrstuvwxyz0123456789'
const PREFIX = 'xn--'

/** A website's host in readable letters: “lerværk.dk” for “xn--lervrk-sua.dk”. */
export const readableHost = (host: string) =>
  host
    .split('.')
    .map((label) => (label.startsWith(PREFIX) ? decoded(label.slice(4)) || label : label))
    .join('.')

/**
 * Decodes one label: its plain letters, then the numbers that insert the others. Each number counts
 * the steps to the next letter, going through all positions for one character code after the other.
 */
function decoded(label: string) {
  const plainEnd = label.lastIndexOf('-')
  const letters = label.slice(0, Math.max(plainEnd, 0)).split('')
  let [code, place, bias] = [128, 0, 72]
  let at = plainEnd + 1
  while (at < label.length) {
    const before = place
    let [weight, threshold, digit] = [1, 0, BASE]
    for (let k = BASE; digit >= threshold; k += BASE) {
      digit = DIGITS.indexOf(label.charAt(at++) || '?')
      if (digit < 0) return undefined
      place += digit * weight
      threshold = Math.min(Math.max(k - bias, T_MIN), T_MAX)
      weight *= BASE - threshold
    }
    const count = letters.length + 1
    bias = adapted(place - before, count, before === 0)
    code += Math.floor(place / count)
    if (code > 0x10ffff) return undefined
    place %= count
    letters.splice(place++, 0, String.fromCodePoint(code))
  }
  return letters.join('')
}

function adapted(distance: number, count: number, isFirst: boolean) {
  let delta = Math.floor(distance / (isFirst ? DAMP : 2))
  delta += Math.floor(delta / count)
  let k = 0
  for (; delta > ((BASE - T_MIN) * T_MAX) / 2; k += BASE) delta = Math.floor(delta / (BASE - T_MIN))
  return k + Math.floor(((BASE - T_MIN + 1) * delta) / (delta + SKEW))
}
