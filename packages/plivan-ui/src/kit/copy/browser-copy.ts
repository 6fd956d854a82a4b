/** Texts shown while the window waits for a page in the system browser. */
export const BROWSER_COPY = {
  openAgain: 'Open again',
  tryAgain: 'Try again',
  copy: 'Copy address',
  copied: 'Copied',
  cancel: 'Cancel',
  unopened: { title: 'Your browser did not open', note: 'Open this address there yourself.' },
}
