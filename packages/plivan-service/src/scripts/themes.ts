import { LASTING, type Take } from './takes.ts'

/** The lines that a theme adds to the scripts. */
interface ThemeWords {
  /** Whole openings, for video types in which anything may be said. */
  takes: Take[]
  /** Every script has one of these lines in the middle. */
  lines: string[]
  /** The line for videos without a voice. */
  silent: string
  /** Replaces "Order by …" for days on which people shop, such as Black Friday. */
  deadline?: string
}

const take = (hook: string, body: string, kinds?: Take['kinds']): Take => ({
  angle: 'the season',
  hook,
  body,
  ...(kinds && { kinds }),
})

const THEMES: Readonly<Record<string, ThemeWords>> = {
  Christmas: {
    takes: [
      take('He always says he needs nothing.', 'Watch his face when the ribbon is off.'),
      take('The tree is up. The list is not.', 'One name is left on it. This is for that one.'),
    ],
    lines: ['Just the size for under the tree.', 'Ribbon on, and you are done.'],
    silent: 'For under the tree.',
  },
  'Black Friday': {
    takes: [
      take(
        'You have forty tabs open. Close them.',
        'Keep the one thing that you will still like in March.',
        LASTING,
      ),
      take('Everybody buys something today.', 'I bought one thing. Look at it.'),
    ],
    lines: ['Buy one good thing this year.', 'No countdown. Take your time.'],
    silent: 'Buy one good thing.',
    deadline: 'On Black Friday.',
  },
  'Valentine’s Day': {
    takes: [
      take(
        'Flowers last a week.',
        'I wanted to give something that is still here in June.',
        LASTING,
      ),
      take('We said we would not do presents.', 'So this is not one. It only has a ribbon.'),
    ],
    lines: ['No card needed.', 'For two, or for one with taste.'],
    silent: 'For somebody you like.',
  },
  'Mother’s Day': {
    takes: [
      take('She will say you should not have.', 'Then she will show it to the neighbours.'),
      take('Call her first.', 'Then order this, and let her think that you planned it.'),
    ],
    lines: ['She would never buy {them} for herself.', 'Exactly the kind of thing she likes.'],
    silent: 'For her. Finally.',
  },
  Halloween: {
    takes: [
      take('Turn the lights off for this one.', 'Now you see why I put it in the window.'),
      take('Nobody is afraid of pumpkins any more.', 'But everybody stops at this window.'),
    ],
    lines: ['Best seen in the dark.', 'No tricks in it.'],
    silent: 'Best after dark.',
  },
  'Trending now': {
    takes: [
      take('Everybody films this corner of their home.', 'Mine was empty, so I cheated a little.'),
      take(
        'I tried the thing that everybody tries.',
        'It is no trend any more if you keep it.',
        LASTING,
      ),
    ],
    lines: ['You have seen {them} in other people’s videos.', 'Now it is your turn.'],
    silent: 'You have seen it before.',
  },
}

/** The operator's own themes are only mentioned by name. */
export const themeWords = (theme: string): ThemeWords =>
  THEMES[theme] ?? {
    takes: [take(`${theme}. You are ready, or nearly.`, 'One thing is missing. Here it is.')],
    lines: [`${theme}? Sorted.`],
    silent: `${theme}.`,
  }
