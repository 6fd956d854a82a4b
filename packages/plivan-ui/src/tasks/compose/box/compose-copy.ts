import type { IconName } from '../../../kit/look/icon.tsx'

interface Idea {
  icon: IconName
  text: string
}

/** The texts of the message box for a new chat. */
export const COMPOSE_COPY = {
  label: 'What should we make?',
  placeholder: 'Say what you want to sell, and to whom',
  promise: 'You approve the plan and the price first',
  /** For operators who have turned the approval off in the settings. */
  unasked: 'You are not asked before credits are spent',
  send: 'Start the chat',
  createFailed: (reason: string) => `The chat was not started. ${reason}`,
  cleared: 'Your unsent request was cleared',
  startFilesFailed: (count: number) =>
    count === 1 ? 'A file could not be attached' : `${count} files could not be attached`,
  template: {
    chip: (name: string) => `Like “${name}”`,
    remove: 'Make something else',
    example: 'Example',
    removeExample: 'Remove the example',
    clip: 'The video to follow',
    preview: 'What the ad looks like',
    clipName: (name: string) => `${name}, example`,
    clipFailed: 'The template’s video could not be attached. You can send the chat without it.',
  },
  link: {
    open: 'Link',
    label: 'Reference URL',
    hint: 'A web page, or a post or reel on Instagram',
    invalid: 'This is not a web address',
  },
  productPlace: {
    label: 'Product',
    hint: 'Choose a product or its photo',
    product: 'One of your products',
    photo: 'A photo of it',
  },
  ideasLabel: 'Ideas',
  ideasEarlier: 'Earlier ideas',
  ideasMore: 'More ideas',
  ideas: [
    { icon: 'zap', text: 'A 15-second video that says “Need a gift today?”' },
    { icon: 'message', text: 'A video that says “Treat yourself”' },
    { icon: 'image', text: 'Four square shop pictures' },
    { icon: 'star', text: 'A bright video with happy music' },
    { icon: 'film', text: 'Three videos with different openings' },
    { icon: 'eye', text: 'A close-up video' },
  ] satisfies Idea[],
}
