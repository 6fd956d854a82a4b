import { plural } from '../../lib/words.ts'

/** The texts of the import window. */
export const IMPORT_COPY = {
  button: 'Import',
  buttonTitle: 'Bring in your own pictures and videos',
  running: (count: number) => `Importing ${count}`,
  title: 'Import your own',
  sub: 'Add pictures and videos to your Library, ready for ads',
  forProduct: 'For',
  chooseProduct: 'Choose a product',
  noProduct: 'So you can find them by product',
  change: 'Change',
  changeProduct: (name: string) => `Change the product, now ${name}`,
  dropTitle: 'Drop pictures or videos',
  dropHint: 'or choose them · JPG, PNG, WebP, MP4, MOV',
  list: 'Files to import',
  waiting: 'Waiting',
  uploading: (percent: number) => (percent > 0 ? `Uploading, ${percent}%` : 'Uploading…'),
  saving: 'Saving to the Library',
  done: 'In the Library',
  doneFor: (product: string) => `In the Library, with ${product}`,
  remove: 'Take off this list',
  goesOn: 'Uploads go on when this is closed',
  close: 'Close',
  finish: 'Done',
  refusals: {
    type: 'Cannot be shown. Use JPG, PNG, WebP, MP4 or MOV',
    heic: 'HEIC cannot be shown here. Save it as JPG, or set your phone to “Most compatible”',
    format: (name: string) =>
      `${name} cannot be shown here. Save it as H.264, or set your phone to “Most compatible”`,
    empty: 'This file is empty',
    image_too_large: 'Over 30 MB. Save a smaller picture',
    video_too_large: 'Over 200 MB. Save a shorter or smaller video',
  },
  settled: (added: number) => `${plural(added, 'file')} added to the Library`,
  settledFailed: (failed: number) =>
    `${plural(failed, 'file')} could not be added to the Library. Open “Import” to try again.`,
  brokenOff: ([first = '', ...others]: readonly string[]) =>
    others.length === 0
      ? `“${first}” was not added to the Library, because the application closed. Choose it again.`
      : `“${first}” and ${plural(others.length, 'other file')} were not added to the Library, because the application closed. Choose them again.`,
}
