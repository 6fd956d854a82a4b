import type { AdSubject } from './start/ad-subjects.ts'

interface Card {
  title: string
  body: string
}

const SUBJECT_CARDS: Record<AdSubject, Card> = {
  home: { title: 'Home and decor', body: 'Candles, vases, lamps, prints' },
  care: { title: 'Beauty and care', body: 'Soap, balm, scents' },
  kitchen: { title: 'Kitchen and table', body: 'Mugs, teapots, tableware' },
  product: { title: 'Another product', body: 'Anything else that you ship' },
  place: { title: 'A course or a place', body: 'Workshops, studios, cafés' },
  other: { title: 'Something else', body: 'Tell us in your own words' },
}

const SUBJECT_EXAMPLES: Record<AdSubject, string> = {
  home: 'Hand-poured candles',
  care: 'Cold-pressed soap',
  kitchen: 'Stoneware mugs',
  product: 'Dog collars',
  place: 'A pottery studio',
  other: 'A newsletter about gardens',
}

const SUBJECT_WORDS: Record<AdSubject, string> = {
  home: 'home and decor',
  care: 'beauty and care',
  kitchen: 'kitchen and table',
  product: 'products',
  place: 'courses and places',
  other: 'whatever you have in mind',
}

/** Every text of the sign-in window. */
export const AUTH_COPY = {
  product: 'Zorvel Marketing',
  next: 'Next',
  back: 'Back',
  or: 'or',
  google: 'Continue with Google',
  step: (index: number, total: number) => `${index} of ${total}`,
  notConfigured: 'This server cannot send emails yet. Continue with Google instead.',
  unreachable: 'We cannot reach Zorvel right now. Check your connection and try again.',

  googleWaiting: {
    title: 'Finish in your browser',
    body: 'We opened a page there. This window goes on by itself once you have signed in.',
    waiting: 'Waiting for your sign-in',
  },
  switch: {
    haveAccount: 'Have an account?',
    logIn: 'Log in',
    newHere: 'New here?',
    signUp: 'Make an account',
  },

  name: {
    title: 'Make ads people stop for',
    body: 'First things first: what is your name?',
    label: 'Your name',
    placeholder: 'Mara Lindqvist',
    error: 'Type your name, two letters or more.',
  },
  email: {
    title: (firstName: string) => `Nice to meet you, ${firstName}`,
    body: 'Where should we send your sign-in code?',
    label: 'Email',
    placeholder: 'you@yourshop.com',
    error: 'Type a full email address, such as you@yourshop.com.',
    company: { after: ' signs in with a code, no password needed.' },
    legal: {
      before: 'By continuing, you accept the ',
      terms: 'terms',
      and: ' and the ',
      privacy: 'privacy notice',
      after: '.',
    },
  },
  login: {
    title: 'Welcome back',
    body: 'Log in to continue where you left off.',
    bodyCompany: 'We send a sign-in code to your work email.',
    forgot: 'Forgot it?',
    next: 'Log in',
    sendCode: 'Send a code',
    noAccount: { before: 'There is no account for ', after: ' yet.' },
    createMyAccount: 'Make one',
    accountExists: 'You have an account with this email. Log in here.',
    wrong: 'That password does not match this email. Try again, or ask for a new one.',
    noPassword: 'This account has no password yet. Press “Forgot it?” to make one.',
    noPasswordGoogle: 'This account signs in with Google. Use the button above.',
    noPasswordCompany: 'A work email needs no password. Log in with a code instead.',
  },
  password: {
    create: 'Make a password',
    label: 'Password',
    new: 'New password',
    placeholder: 'Your password',
    rule: 'At least 8 characters',
    tooShort: 'Use at least 8 characters.',
    empty: 'Type your password.',
    show: 'Show the password',
    hide: 'Hide the password',
  },
  forgot: {
    title: 'Get a new password',
    body: 'Tell us your email, and we send you a link.',
    next: 'Send the link',
    desktop: 'Make your new password in your browser',
    desktopNote: 'Then log in here with it.',
    sentTitle: 'Check your email',
    sent: { before: 'A link for a new password is on its way to ', after: '.' },
    backToLogin: 'Log in',
    resent: (address: string) => `A new link is on its way to ${address}`,
  },
  reset: {
    title: 'Make a new password',
    body: { before: 'It opens the account of ', after: '.' },
    bodyPlain: 'You use it from now on to log in.',
    askAgain: 'Ask for a new link',
    next: 'Save and log in',
    invalid: 'This link has been used or has expired.',
  },
  check: {
    title: 'Type the code',
    body: { before: 'We sent six digits to ', after: '.' },
    digit: (place: number) => `Digit ${place} of 6`,
    checking: 'Checking the code…',
    resend: 'Send again',
    resendIn: (seconds: number) => `Again in ${seconds} s`,
    resent: (address: string) => `A new code is on its way to ${address}`,
    openedLead: 'Opened the link in the email?',
    opened: 'Continue',
    wrongEmail: 'Wrong email?',
    change: 'Change it',
    codeWrong: (left: number | null) =>
      left === null
        ? 'That is not the code from the latest email. Look again, or ask for a new one.'
        : left > 0
          ? `That is not the code from the latest email. You have ${left === 1 ? 'one more try' : `${left} more tries`}.`
          : 'That was the last try. Ask for a new code.',
    linkPending: 'The link in the latest email has not been opened yet. Open it, or type the code.',
    expired: 'This code has expired. Ask for a new one.',
    answerLost: 'An answer got lost, so this code no longer works. Ask for a new one.',
  },

  who: {
    title: 'Who is it for?',
    body: 'This decides how your account is set up.',
    name: 'Your name',
    nameError: 'Type your name, two letters or more.',
    group: 'Who the account is for',
    me: { title: 'Just me', body: 'You make and publish the ads yourself.' },
    company: { title: 'My company', body: 'Your team shares brands, chats and the Library.' },
    workEmail: 'Work email',
    workEmailPlaceholder: 'you@company.com',
    workEmailError: 'Type the email you have at your company, not a personal or shared one.',
    loading: 'Looking up your account…',
    retry: 'Try again',
    signedIn: { before: 'You are signed in as ', after: '. ' },
    signOut: 'Sign out',
    refused: {
      PLATFORM_LOCKED: 'Your company has set this account up as its own. Choose “My company”.',
      SEAT_LIMIT_REACHED: 'Your company has no free seat. Ask whoever manages it for one.',
      NO_COMPANY_FOR_DOMAIN: 'That company is no longer there. Set it up here.',
    },
  },
  /** Shown next to a code of the demo service */
  demoMail: {
    title: 'This demo sends no email',
    note: 'Your code is on a page in your browser.',
  },
  workCode: {
    title: 'Confirm that you work there',
    body: { before: 'We sent six digits to ', after: '.' },
    expired: 'This code has expired. Ask for a new one.',
  },
  company: {
    title: 'Set up your company',
    body: { after: ' is the first of your company here. Colleagues can join you later.' },
    name: 'Company name',
    website: 'Website (optional)',
    websitePlaceholder: 'company.com',
    next: 'Set up',
  },
  join: {
    title: (company: string) => `Join ${company}`,
    bodyAfter: ' belongs to a company that is here already.',
    next: (company: string) => `Join ${company}`,
  },
  companyDone: {
    joined: (company: string) => `You joined ${company}`,
    setUp: 'Your company is set up',
    title: (company: string) => `${company} is ready`,
    body: (domain: string) => `Everybody with an email at ${domain} can join you.`,
    next: 'Start',
  },

  what: {
    title: 'What are your ads for?',
    body: 'We show you examples that fit.',
    group: 'What your ads are for',
    soon: 'Soon',
    thing: 'What exactly? (optional)',
    thingPlaceholder: SUBJECT_EXAMPLES,
    options: SUBJECT_CARDS,
    subjectWords: SUBJECT_WORDS,
    error: 'Choose one to go on.',
    paneTitle: 'Made for what you sell',
    paneBody: (words: string) => `Ads for ${words}, each made from one photo.`,
    paneBodyNone: 'Every one of these was made from one photo.',
  },
  link: {
    title: 'Where can we see your shop?',
    body: 'We take your look from there, so that every ad is yours.',
    website: 'Website',
    websitePlaceholder: 'yourshop.com',
    brandName: 'Brand name',
    photos: 'Product photos (optional)',
    addPhotos: 'Add photos',
    uploading: 'Adding…',
    photoName: (place: number) => `Photo ${place}`,
    read: 'Read the website',
    reading: 'Reading your website…',
    readDone: 'Your website has been read. You can change the brand name now.',
    skip: 'Skip this',
    next: 'Start making ads',
    invalid: 'Type the address of a website, such as yourshop.com.',
    failed: (domain: string) => `We could not read ${domain}. You can go on without it.`,
    photoFailed: 'That photo did not go through. Try it again.',
    paneTitle: 'Your ads, in your look',
    paneBody: 'We read your logo, pictures and colours once.',
    readyTitle: (name: string) => `We know ${name} now`,
    readyBody: 'We took your look from your website. Every ad follows it.',
  },

  hero: {
    label: 'What Zorvel Marketing does',
    dots: 'Choose a slide',
    slide: (place: number, count: number, title: string) => `${place} of ${count}: ${title}`,
  },
  slides: [
    {
      title: 'One photo is enough',
      body: 'Show us the product once. We write, film and cut the ads, and you keep the ones you like.',
    },
    {
      title: 'Ads that sound like your shop',
      body: 'Say what you want to sell. Each video gets its own idea, its own words and its own cut.',
    },
    {
      title: 'Never out of ideas',
      body: 'Ask for eight at once. Everything you keep waits in your Library.',
    },
    {
      title: 'Be where your buyers are',
      body: 'Publish from here and see next morning which ad sold.',
    },
  ],
  art: {
    yourPhoto: 'Your photo',
    yourVideo: 'Your video, 9 minutes later',
    instagram: 'Instagram',
    tiktok: 'TikTok',
    facebook: 'Facebook',
  },
  /** The products in the example clips */
  clips: {
    balm: 'Garden balm, $19',
    candle: 'Hearth candle, $28',
    diffuser: 'Fig diffuser, $38',
    fern: 'Potted fern, $34',
    giftBox: 'Gift box, $72',
    handWash: 'Hand wash, $21',
    lamp: 'Dusk lamp, $118',
    mugs: 'Speckle mug, $22',
    soap: 'Soap trio, $24',
    tapers: 'Dinner tapers, $32',
    teapot: 'Stone teapot, $76',
    vase: 'Fluted vase, $64',
  },
  brand: { mockUrl: 'yourshop.com', logoAlt: (name: string) => `${name} logo` },
  enterprisePane: {
    title: 'One place for the whole team',
    body: 'Brands, chats and results are shared. Everybody sees what is live.',
  },
}

/**
 * Returns the message for a sign-in that failed in the browser, by the error code in the callback
 * URL.
 */
export function signInErrorMessage(code: string | null | undefined) {
  if (!code) return null
  return SIGN_IN_FAILURES[code] ?? 'Sign-in failed. Try again.'
}

const LINK_INVALID = 'The sign-in link was not valid. Try again.'
const REFUSED = 'Zorvel refused the sign-in.'
const CANCELLED = 'Sign-in was cancelled.'

const SIGN_IN_FAILURES: Readonly<Record<string, string>> = {
  state_invalid: LINK_INVALID,
  state_expired: LINK_INVALID,
  state_consumed: LINK_INVALID,
  state_replayed: LINK_INVALID,
  cookie_mismatch: LINK_INVALID,
  missing_code: LINK_INVALID,
  upstream_rejected: REFUSED,
  invalid_token: REFUSED,
  suspended: 'This account is suspended.',
  upstream_denied: CANCELLED,
  access_denied: CANCELLED,
  upstream_unavailable: 'Zorvel is unreachable right now. Try again in a moment.',
}
