import { SHELL_COPY } from '../../frame/shell-copy.ts'

/** The texts of a step. `alt` replaces them while the page is empty. */
export interface StepCopy {
  title: string
  text: string
  alt?: { title?: string; text?: string }
}

const steps = {
  startHere: {
    title: 'Start here',
    text: 'How your ads are doing, over the days you choose. Press a figure, and the chart below shows it.',
    alt: { text: 'A few short steps lead to your first video. Each one opens what it needs.' },
  },
  trends: {
    title: 'What sells now',
    text: 'Ideas that work for other shops. Press one, and the words for your own ad are written.',
  },
  rail: {
    title: 'Everything is one press away',
    text: 'A number beside an area says how much waits for you there.',
  },
  box: {
    title: 'Say it the way you would say it',
    text: 'One product picture and a sentence are enough. We ask when something is missing.',
    alt: {
      title: 'Your first chat begins here',
      text: 'Say what you sell and what the ad should do. You see the plan and its price first.',
    },
  },
  template: {
    title: 'Or begin with an ad that worked',
    text: 'Recreate takes over its words. You add your product and change what you like.',
    alt: {
      title: 'From a sentence to a video',
      text: 'You ask, you approve the plan, and the finished video arrives in the same chat.',
    },
  },
  chats: {
    title: 'Your chats stay here',
    text: 'Each keeps its plan and its videos. A dot marks the ones that wait for you.',
  },
  types: {
    title: 'Choose what to make',
    text: 'Every kind of video sells in its own way. Take one, or several at once.',
    alt: {
      title: 'It begins with a product',
      text: 'Give the address of its page, and most of it fills itself.',
    },
  },
  script: {
    title: 'Read it before it is made',
    text: 'Every video has its own words, and you can change each line.',
    alt: {
      title: 'One photo, many ads',
      text: 'This is what becomes of a single product picture.',
    },
  },
  summary: {
    title: 'The price comes first',
    text: 'What you have chosen, and what it costs. Nothing is made before you say so.',
    alt: {
      title: 'You decide at every step',
      text: 'Scripts and pictures are yours to change and approve before anything is filmed.',
    },
  },
  library: {
    title: 'All your ads in one place',
    text: 'Find one by its product, its day or what it waits for. Press it to watch it in full.',
    alt: { text: 'Finished videos and pictures come here, ready to be edited and published.' },
  },
  credits: {
    title: 'Credits pay for what is made',
    text: 'You always see the price first. Here is what you have left, and where it went.',
  },
  help: {
    title: 'Help is always here',
    text: 'Ask the assistant, write to our team, or take this tour again.',
  },
} satisfies Record<string, StepCopy>

export const tourCopy = {
  chapters: {
    start: 'Start',
    home: 'Home',
    tasks: SHELL_COPY.nav.tasks,
    plivan: 'Plivan',
    library: 'Library',
    credits: 'Credits',
  },
  steps,
  card: {
    end: 'End the tour',
    count: (step: number, total: number) => `${step} of ${total}`,
    skip: 'Skip',
    back: 'Back',
    next: 'Next',
    finish: 'Done',
  },
  bar: {
    label: 'Chapters of the tour',
    progress: (place: number, count: number) => `${place} of ${count}`,
    end: 'End the tour',
  },
  welcome: {
    title: (firstName: string) => (firstName ? `Welcome, ${firstName}` : 'Welcome'),
    text: 'Shall we walk through it once? One minute, from your first sentence to the finished video.',
    close: 'Close',
    later: 'Later',
    go: 'Show me around',
    toast: 'You can find the tour under Help, at the top right.',
    chips: { home: 'Home', start: 'Start', plivan: 'Your video' },
  },
}
