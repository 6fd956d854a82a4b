/** The texts of the dialog for adding the sign-up form to the shop's website. */
export const STOREFRONT_COPY = {
  title: 'Put the sign-up form on your website',
  sub: 'It collects the email addresses and phone numbers of your visitors.',
  how: 'Paste this line into your website, before the end of its head.',
  line: 'The line for your website',
  noLine: 'There is no line for your website yet. Make a new key to get one.',
  copy: 'Copy',
  copied: 'The line is copied',
  copyFailed: 'The line could not be copied. Select it and copy it yourself.',
  waiting: 'Your website has not answered yet.',
  installed: (day: string) => `On your website since ${day}`,
  heard: (ago: string) => `last heard from ${ago}`,
  look: 'Look again',
  rotate: 'Make a new key',
  confirm: {
    title: 'Make a new key?',
    sub: 'The line on your website stops working. The form is gone until you put the new one there.',
    cancel: 'Cancel',
    action: 'Make a new key',
  },
  rotated: 'New key made. Put the new line on your website.',
  rotateFailed: (reason: string) => `The old key stays. ${reason}`,
  loadFailed: 'Couldn’t load the line for your website',
  close: 'Close',
  form(on: boolean, installed: boolean) {
    if (!on) return 'The sign-up form is off'
    return installed
      ? 'The sign-up form is on'
      : 'The sign-up form is on. It shows once the line is on your website.'
  },
}
