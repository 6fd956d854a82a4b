/** The alphabet of plain text messages, and the characters that count as two. */
const GSM =
  '@£$¥èéùìòÇ\nØø\rÅåΔ_ΦΓΛΩΠΨΣΘΞÆæßÉ !"#¤%&\'()*+,-./0123456789:;<=>?¡ABCDEFGHIJKLMNOPQRSTUVWXYZÄÖÑÜ§¿abcdefghijklmnopqrstuvwxyzäöñüà'
const GSM_TWICE = '\f^{}\\[~]|€'

/** The capacity of a single message, and of each part of a longer one. */
const ROOM = { gsm7: [160, 153], ucs2: [70, 67] } as const

/**
 * How many messages a text needs. A single character outside the alphabet reduces the capacity of
 * all of them.
 */
export function smsSegmentsOf(text: string) {
  const characters = Array.from(text)
  const isPlain = characters.every((one) => GSM.includes(one) || GSM_TWICE.includes(one))
  const encoding = isPlain ? 'gsm7' : 'ucs2'
  const doubles = characters.filter((one) => GSM_TWICE.includes(one)).length
  const units = isPlain ? characters.length + doubles : text.length
  const [single, part] = ROOM[encoding]
  return {
    encoding,
    units,
    segments: units > single ? Math.ceil(units / part) : Math.min(units, 1),
  }
}
