import { extendTailwindMerge } from 'tailwind-merge'

/** The stylesheet's scale names. Without them `cn` would take "text-13" for a colour. */
export const PLIVAN_MERGE_THEME = {
  text: ['10', '11', '12', '13', '14', '15', '16', '18', '20', '22', '24', '28', '32', '44'],
  radius: ['pill', '2', '3', '4', '6', '7', '10', '14'],
  shadow: [
    'edge',
    'edge-strong',
    'card',
    'pop',
    'modal',
    'raised',
    'glow',
    'gen',
    'focus',
    'ring-select',
    'ring-suggest',
    'hairline-t',
    'hairline-b',
    'hairline-l',
    'hairline-r',
    'highlight',
    'highlight-strong',
  ],
  'inset-shadow': ['edge', 'edge-strong', 'ring-select', 'field', 'field-focus'],
  blur: ['frost'],
  ease: ['fast', 'spring'],
  animate: [
    'page-in',
    'fade-in',
    'modal-in',
    'pop-in',
    'pop',
    'slide',
    'tab-bar',
    'shimmer',
    'gen-pulse',
    'live',
    'ping-3',
    'rise',
    'float',
    'credit-spend',
  ],
  spacing: ['rail', 'nav', 'topbar', 'top', 'titlebar'],
  container: [
    'page',
    'page-wide',
    'modal-sm',
    'modal',
    'modal-lg',
    'modal-xl',
    'modal-2xl',
    'drawer',
    'drawer-lg',
    'search',
    'pop',
    'pop-account',
    'notifications',
    'nav-pop',
    'tip',
    'assistant',
    'assistant-wide',
  ],
}

export const PLIVAN_MERGE_DURATIONS = ['micro', 'panel', 'slow', 'container']

const merge = extendTailwindMerge({
  extend: {
    theme: PLIVAN_MERGE_THEME,
    classGroups: {
      duration: [{ duration: PLIVAN_MERGE_DURATIONS }],
      // Lets `unseen` replace an earlier transition class. Its own transition keeps the tap that
      // reveals a button from pressing it.
      transition: ['unseen'],
      'bg-image': [{ bg: ['gen', 'avatar', 'home-glow', 'sign-in', 'shimmer'] }],
    },
  },
})

/** Joins classes. If two set the same property, the later one wins. */
export const cn = (...classes: (string | false | null | undefined)[]) => merge(...classes)
