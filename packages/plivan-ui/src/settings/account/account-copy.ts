import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'

/** The texts of Settings › Account. */
export const ACCOUNT_COPY = {
  title: 'Account',
  loadFailed: 'Couldn’t load your account',

  logo: {
    title: 'Logo',
    loadFailed: 'Couldn’t load your logo',
    meta: 'For your videos',
    metaCompany: 'For the videos of everybody in your team',
    alt: (name: string) => (name ? `The logo of ${name}` : 'Your logo'),
    kept: 'Your logo is in place.',
    none: 'No logo yet.',
    ofWebsite: 'Your videos carry the logo of your website. You can upload another one.',
    upload: 'Upload',
    uploading: 'Uploading…',
    replace: 'Replace',
    remove: 'Remove',
    removing: 'Removing…',
    saved: 'Your logo is saved',
    removed: 'Your logo is removed',
    removeFailed: 'The logo could not be removed. Try again.',
  },

  details: {
    title: 'Your details',
    name: 'Name',
    nameError: 'Type your name.',
    email: 'Email',
    emailHelp: 'A new address is checked with a code first.',
    emailError: 'This is not an email address.',
    save: 'Save',
    saving: 'Saving…',
    saved: 'Your name is saved',
    failed: 'Your details could not be saved. Try again.',
  },

  emailCheck: {
    title: 'Check your new address',
    subBefore: 'We sent six digits to ',
    subAfter: '. Until you type them here, your old address stays.',
    code: 'Code',
    placeholder: '123456',
    codeError: 'Type all six digits.',
    cancel: 'Cancel',
    confirm: 'Confirm',
    confirming: 'Checking…',
    wrong: (left: number | null) =>
      left === null
        ? 'This is not the code. Look again.'
        : left > 0
          ? `This is not the code. You have ${left === 1 ? 'one more try' : `${left} more tries`}.`
          : 'That was the last try. Close this and save your new address again.',
    expired: 'This code has expired. Close this and save your new address again.',
    failed: 'The code could not be checked. Try again.',
    done: 'Your new address is in place',
    demoMail: {
      title: 'This demo sends no email',
      note: 'Your code is on a page in your browser.',
    },
  },

  password: {
    title: 'Password',
    company: 'Your company address signs in with a code sent by email.',
    has: 'You sign in with a password.',
    changed: (when: string) => `Changed on ${when}`,
    google: 'You sign in with Google. You can set a password as well.',
    code: 'You sign in with a code sent by email. A password is quicker.',
    change: 'Change',
    set: 'Set a password',

    changeTitle: 'Change your password',
    setTitle: 'Set a password',
    sub: 'You use it with your email address to log in.',
    current: 'Current password',
    currentError: 'Type your current password.',
    next: 'New password',
    nextHelp: `At least ${PASSWORD_MIN_LENGTH} characters. A short sentence is easy to keep in mind.`,
    shortError: `A password has at least ${PASSWORD_MIN_LENGTH} characters.`,
    again: 'New password once more',
    mismatchError: 'These two are not the same.',
    cancel: 'Cancel',
    save: 'Save',
    saving: 'Saving…',
    done: 'Your password is changed',
    setDone: 'Your password is set',
    failed: 'The password could not be saved. Try again.',
    forgot: 'Forgot it?',
    forgotSending: 'One moment…',
    forgotSent: (email: string) => `A link to a new password is on its way to ${email}.`,
    forgotInBrowser: 'Go on in your browser. You choose a new password there.',
    forgotFailed: 'The link could not be sent. Try again.',
  },

  spendApproval: {
    title: 'Spending',
    meta: 'Credits only',
    row: 'Ask me before credits are spent',
    sub: 'You see the price and say yes first. Videos on Autopilot need no yes.',
    loadFailed: 'Couldn’t load this setting',
    saveFailed: 'That could not be saved. Try again.',
  },

  plan: {
    title: 'Plan',
    noneMeta: 'You are looking around',
    none: 'Pick a plan to make, publish and edit ads.',
    seePlans: 'See plans',
    failedMeta: 'Your payment did not go through',
    failed: 'Update your card to go on making ads.',
    updateCard: 'Update card',
    meta: (name: string) => `What ${name} gives you`,
    left: 'credits left',
    back: (monthly: string, date: string) => `the plan’s credits go back to ${monthly} on ${date}`,
    billing: 'Billing',
    change: 'Change plan',
  },

  delete: {
    title: 'Delete account',
    sub: 'Your account will be gone for good. What you share with colleagues stays with them.',
    subCompany: 'You leave your team. What you made stays with it.',
    subOwner: 'You own your company’s account here, so you cannot delete yours on its own.',
    button: 'Delete account',
    window: {
      title: 'Delete your account?',
      body: 'It cannot be brought back. Your ads keep running at Meta, so pause them first. What you share with colleagues stays with them. To confirm, type your email address.',
      bodyCompany:
        'It cannot be brought back. What you made stays with your team. To confirm, type your email address.',
      label: 'Your email address',
      keep: 'Keep my account',
      confirm: 'Delete for good',
      deleting: 'Deleting…',
      done: 'Your account is deleted',
      failed: 'Your account is still there. Try again.',
    },
  },
}
