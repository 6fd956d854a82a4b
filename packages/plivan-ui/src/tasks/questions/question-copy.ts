/** The texts of the cards in which the agent asks something. */
export const QUESTION_COPY = {
  ofJob: (job: string) => `About: ${job}`,
  ofSomeJob: 'About one of the jobs',
  place: (place: number, total: number) => `${place} of ${total}`,
  back: 'The question before',
  forward: 'The next question',
  recommended: 'Recommended',
  press: (n: number) => `Press ${n} to pick it`,
  more: (count: number) => `${count} more`,
  ownWords: 'Or describe your own',
  answer: 'Your answer',
  unclear: 'That is short. Press Continue again to send it as it is, or say a little more.',
  continue: 'Continue',
  skip: 'Skip',
  stop: 'Stop',
  photo: 'Your photo',
  photoPlace: (index: number, total: number) => `photo ${index} of ${total}`,
}
