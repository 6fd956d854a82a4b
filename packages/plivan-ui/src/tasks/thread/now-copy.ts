/** The texts about what a chat is doing now. */
export const NOW_COPY = {
  planning: 'Reading what you asked for',
  updating: 'Changing the plan',
  stop: 'Stop',
  picturesAfterVideos: 'The videos are being made. You see the pictures together with them.',
  picturesAfterReview:
    'The videos come first. Until they are made, finished pictures wait in the Library.',
  jobs: 'Parts of this chat',
  tryAgain: 'Try again',
  goOn: 'Continue',
  partOf: 'This is a part of',
}
