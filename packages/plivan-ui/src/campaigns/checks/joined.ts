const SEAM_MARKS = /^[.,;:!?]+/
const OPENS = /[([]$/
const CLOSES = /^[)\]]/

/** Joins the two parts of a text from which a web address was removed. */
export function joined(before: string, after: string): string {
  let head = before.replace(/[ \t]+$/, '')
  let tail = after.replace(/^[ \t]+/, '')
  if (OPENS.test(head) && CLOSES.test(tail)) {
    head = head.slice(0, -1).replace(/[ \t]+$/, '')
    tail = tail.slice(1).replace(/^[ \t]+/, '')
  }
  const hadColon = /[^\r\n]:$/.test(head)
  if (hadColon) head = head.slice(0, -1).replace(/[ \t]+$/, '')

  const atStart = /(^|[\r\n])$/.test(head)
  const atEnd = /^($|[\r\n])/.test(tail)
  if (atStart && atEnd) return joinedLines(head, tail)
  if (atStart) return head + tail.replace(/^[.,;:!?]+[ \t]*/, '')
  if (atEnd) return head + tail
  if (/^[.,;:!?)\]]/.test(tail)) {
    return head + (/[.,;:!?]$/.test(head) ? tail.replace(SEAM_MARKS, '') : tail)
  }
  return head + (hadColon ? '. ' : ' ') + tail
}

function joinedLines(head: string, tail: string) {
  const above = head.replace(/[\r\n]+$/, '')
  const below = tail.replace(/^[\r\n]+/, '')
  if (!above || !below) return above + below
  const breaks = (text: string) => text.match(/\r\n|\r|\n/g)?.length ?? 0
  const count = Math.max(
    breaks(head.slice(above.length)),
    breaks(tail.slice(0, tail.length - below.length)),
  )
  return above + '\n'.repeat(count) + below
}
