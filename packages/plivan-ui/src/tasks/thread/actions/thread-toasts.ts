/** The messages shown when an action in a chat fails or is not possible. */
export const THREAD_TOASTS = {
  notSent: (reason: string) => `This was not sent. ${reason}`,
  noteTooLong: (max: number) =>
    `This is too long. Keep it under ${max.toLocaleString('en-US')} characters.`,
  productNotChanged: (reason: string) => `The product was not changed. ${reason}`,
  uploading: (percent: number) =>
    percent > 0 ? `Your file is on its way, ${percent}% done` : 'Your file is still on its way',
  addFile: 'Add a file first',
  questionOver: 'This question is over. What was not sent is in the message box.',
  pickOne: 'Pick one of the options',
}
