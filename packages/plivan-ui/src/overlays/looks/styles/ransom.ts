import { type Direction, directionOf } from '../../entry/direction.ts'
import { wordsOf } from '../figures.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf, eachLetter } from '../letters.ts'
import { spr, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullTxt, rest } from '../texts.ts'

const LINE_LETTERS = 8
const LETTER_SECONDS = 0.1
/** The width of a letter with its scrap of paper, as a share of the font size. */
const SCRAP = 0.95
/** The number of papers in the style sheet. The scraps of a line cycle through them. */
const PAPERS = 6

/** Packs the words into lines of up to `LINE_LETTERS` characters. */
function packed(text: string) {
  const lines: string[] = []
  for (const word of wordsOf(text)) {
    const longer = `${lines.at(-1)} ${word}`
    if (lines.length > 0 && charactersOf(longer).length <= LINE_LETTERS) lines.splice(-1, 1, longer)
    else lines.push(word)
  }
  return lines
}

const scraps = (line: string, direction: Direction, t: number, paper: number) => {
  const draw = (letter: string, i: number) => {
    const slap = st(spr(t + i * LETTER_SECONDS, 'slap', 0.45))
    return html`<span class="scrap p${(paper + i) % PAPERS}" style="${slap}"
      ><b>${letter}</b></span
    >`
  }
  return eachLetter(line, draw, direction)
}

export const ransom: Style = {
  id: 'ransom',
  slots: { blk: { w: 290, h: 130, pref: [0.5, 0.1], minFont: 18 } },
  build(w, p) {
    const offer = fullTxt(w)
    const more = rest(w)
    const direction = directionOf(offer)
    const lines = charactersOf(offer).length > LINE_LETTERS ? packed(offer) : [offer]
    // More lines get smaller letters, so that the height stays the same.
    const size = Math.max(24, Math.min(52, 260 / lines.length))
    const draw = (t: number) =>
      html` ${lines.map((line, j) => {
        const start = t + j * charactersOf(line).length * LETTER_SECONDS
        const content = scraps(line, direction, start, j * 2)
        return fitted(300, size, line, content, { letter: SCRAP, direction })
      })}
      ${
        more &&
        html` <div
          class="strip x2"
          style="${st(spr(t + charactersOf(offer).length * LETTER_SECONDS + 0.2, 'slap', 0.45))}"
        >
          <i></i><span dir="auto" data-fit="290">${more}</span><i></i>
        </div>`
      }`
    return wrapper('ransom', p.place('blk', draw, { k: 'cut' }))
  },
}
