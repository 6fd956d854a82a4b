interface ZoneCopy {
  title: string
  hint: string
  refusal?: string
}

const ANY: ZoneCopy = {
  title: 'Drop a file here',
  hint: 'or choose one',
  refusal: 'This file does not fit here. Choose another one.',
}

const ZONES: Partial<Record<string, ZoneCopy>> = {
  image: {
    title: 'Drop a picture here',
    hint: 'or choose one · JPG, PNG, WebP',
    refusal: 'This is not a picture. Choose a JPG, PNG or WebP file.',
  },
  video: {
    title: 'Drop a video here',
    hint: 'or choose one · MP4, MOV',
    refusal: 'This is not a video. Choose an MP4 or MOV file.',
  },
}

/** The texts of a step's upload zone, by the kind of file that it accepts. */
export const zoneCopy = (accept: string) => ZONES[accept] ?? ANY

export const STEP_FILE_COPY = {
  uploading: (percent: number) => (percent > 0 ? `Uploading ${percent}%` : 'Uploading…'),
  /**
   * Shown for a file that was chosen before the chat was closed, and whose name is no longer known.
   */
  added: 'Your file',
}
