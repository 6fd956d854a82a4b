import { plural } from '../../lib/words.ts'

export const MEDIA_COPY = {
  player: {
    play: 'Play',
    pause: 'Pause',
    soundOn: 'Turn sound on',
    soundOff: 'Turn sound off',
    position: 'Position',
    at: (position: string, length: string) => `${position} of ${length}`,
    fullScreen: 'Full screen',
    failed: 'Didn’t play',
    retry: 'Try again',
  },
  view: {
    close: 'Close',
    previous: 'Previous',
    next: 'Next',
    place: (index: number, total: number | null) =>
      total === null ? String(index) : `${index} of ${total}`,
  },
  tile: {
    missing: 'Can’t show this file',
    pick: (name: string) => `Pick ${name}`,
  },
  note: {
    send: 'Send',
    again: 'Send again',
    keys: 'Enter sends, Escape keeps it for later',
    left: (count: number) => `${plural(count, 'character')} left`,
    over: (count: number) => `${plural(count, 'character')} too many`,
  },
}
