import { num } from '../../lib/figures.ts'
import { plural, unitWord } from '../../lib/words.ts'

interface BrokenOff {
  done: number
  total: number
  folder: string
  reason: string
}

export const EXPORT_COPY = {
  window: {
    title: 'Download all',
    looking: (found: number) => `Looking for what your filters show. ${num(found)} so far.`,
    found: (found: number) => `${plural(found, 'file')}, all that your filters show`,
    picked: (found: number) => `${plural(found, 'file')} you picked`,
    nothing: 'Your filters show nothing that could be saved.',
    name: 'Name of the new folder',
    usualName: (shop: string) => (shop ? `${shop} Library` : 'Library'),
    sorting: 'Sort into folders',
    sortings: {
      none: 'No folders',
      type: 'By type',
      product: 'By product',
      category: 'By category',
    },
    place: 'Where it goes',
    usualPlace: 'Your Downloads folder',
    choose: 'Choose…',
    preview: 'What it will look like',
    more: (count: number) => `and ${num(count)} more`,
    start: 'Save files',
    cancel: 'Cancel',
  },
  progress: {
    title: 'Saving your Library',
    into: (folder: string, parallel: number) => `Into “${folder}”, ${parallel} files at a time`,
    hint: 'Into a new folder',
    of: (total: number) => `of ${num(total)} ${unitWord('file', total)}`,
    leftOut: (count: number) => `${plural(count, 'file')} left out`,
    stays: 'Saved files stay if you stop',
    waiting: 'No connection. This goes on by itself.',
    cancel: 'Cancel',
    close: 'Close',
    done: (count: number) => `${plural(count, 'file')} saved`,
    nothing: 'There was nothing to save',
    noneSaved: 'No file could be saved',
    cancelled: 'Stopped before anything was saved',
    stopped: (done: number, total: number) => `Stopped after ${num(done)} of ${num(total)}`,
    truncated: (max: number) => `Only the newest ${num(max)} are taken. Filter for the others.`,
  },
  failed: (reason: string) => `Your files could not be saved. ${reason}`,
  brokeOff: ({ done, total, folder, reason }: BrokenOff) =>
    `${num(done)} of ${plural(total, 'file')} are in “${folder}”. ${reason}`,
  left: (done: number, total: number) =>
    `Saving stopped after ${num(done)} of ${plural(total, 'file')}, because you left the Library.`,
  gone: 'Gone from the server',
  notSent: 'The server did not send the file. Try again in a moment.',
  tooMany: (count: number, max: number) =>
    `${num(count)} are too many for one file. Pick at most ${num(max)}, or use “Download all”.`,
  downloadFailed: (reason: string) => `The download failed. ${reason}`,
}
