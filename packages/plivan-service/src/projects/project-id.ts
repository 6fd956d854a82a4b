const DIGITS = '0123456789ABCDEFGHJKMNPQRSTVWXYZ'

/** Makes an id in the contract's format: a time and a number, together 26 digits, and a suffix. */
export function projectIdFrom(at: string, id: string) {
  const number = Number.parseInt(id.split('-').at(-1) ?? '', 36)
  return `${digits(Date.parse(at), 10)}${digits(number, 16)}-MPROJECT`
}

function digits(number: number, length: number) {
  let text = ''
  for (let rest = number; text.length < length; rest = Math.floor(rest / DIGITS.length)) {
    text = (DIGITS[rest % DIGITS.length] ?? '') + text
  }
  return text
}
