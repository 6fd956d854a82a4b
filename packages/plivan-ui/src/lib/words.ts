/** "1 sale", "3 sales". */
export const plural = (n: number, word: string) => `${n} ${unitWord(word, n)}`

/** The same with the noun first, as copy tables hold it. */
export const countWords = (kind: string, n: number) => plural(n, kind)

export const unitWord = (kind: string, n: number) => (n === 1 ? kind : `${kind}s`)

export function ordinal(n: number) {
  const isTeen = n % 100 >= 11 && n % 100 <= 13
  const ending = isTeen ? 'th' : (['th', 'st', 'nd', 'rd'][n % 10] ?? 'th')
  return `${n}${ending}`
}

export const queuePlace = (position: number) => `${ordinal(position)} in line`

export const dashUnless = (value: string, ok: boolean) => (ok ? value : '-')

export const pad2 = (n: number) => (n < 10 ? `0${n}` : `${n}`)
