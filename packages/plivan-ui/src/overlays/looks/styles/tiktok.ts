import { directionOf } from '../../entry/direction.ts'
import { beatsOf, pick, wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf } from '../letters.ts'
import { anim, off, spr, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { cap } from '../texts.ts'

const ONE_LINE = 24

/** The position of the offer in a text, including the punctuation right after it. */
function offerIn(text: string, offer: string) {
  const from = offer ? text.toLowerCase().indexOf(offer.toLowerCase()) : -1
  if (from < 0) return null
  const to = from + offer.length
  return { from, to: to + (/^\p{P}+/u.exec(text.slice(to))?.[0].length ?? 0) }
}

/** Splits a long text into two lines of similar length. A short offer is not split. */
function linesOf(text: string, offer: string) {
  if (charactersOf(text).length <= ONE_LINE) return [text]
  const dot = text.indexOf(' · ')
  if (dot > 0) return [text.slice(0, dot), text.slice(dot + 3)]
  const whole = charactersOf(offer).length <= ONE_LINE ? offerIn(text, offer) : null
  const blanks = [...text.matchAll(/ /g)]
    .map(({ index }) => index)
    .filter((blank) => !whole || blank < whole.from || blank >= whole.to)
  const off = (blank: number) => Math.abs(blank - text.length / 2)
  const [first, ...others] = blanks
  if (first === undefined) return [text]
  const middle = others.reduce((best, blank) => (off(blank) < off(best) ? blank : best), first)
  return [text.slice(0, middle), text.slice(middle + 1)]
}

const marked = (line: string, offer: string, t: number) => {
  const at = offerIn(line, offer)
  if (!at) return line
  const swipe = st(anim('hlSwipe', t + 0.4, 0.4, 'ease-out'))
  return html`${line.slice(0, at.from)}<mark style="${swipe}">${line.slice(at.from, at.to)}</mark
    >${line.slice(at.to)}`
}

export const tiktok: Style = {
  id: 'tiktok',
  slots: { tx: { w: 280, h: 76, pref: [0.5, 0.1], minFont: 29 } },
  build(w, p) {
    const offer = w.offer?.trim() ?? ''
    const extra = cap(w.extra || w.line || '')
    const list = [
      w.hookCap,
      w.sentenceCap,
      extra && `${extra} 📦`,
      w.offerCap && `${w.offerCap} · link in bio`,
    ]
    return wrapper(
      'tiktok',
      p.place(
        'tx',
        (_, run) =>
          html` <div class="beats">
            ${beatsOf(p, run).map(({ i, t0, t1 }) => {
              const t = t0 + wait(p, 0.15)
              const text = pick(list, i, p.beats.length)
              const direction = directionOf(text)
              return html` <div class="said" style="${st(spr(t, 'pop9', 0.25), off(t1, p.D))}">
                ${linesOf(text, offer).map((line) => fitted(320, 29, line, marked(line, offer, t), { direction }))}
              </div>`
            })}
          </div>`,
        { k: 'cut', first: 0, delay: 0 },
      ),
    )
  },
}
