import { expect, test } from 'vitest'
import { cn } from './cn.ts'

test.each([
  ['text-13 text-ink-2', 'text-14', 'text-ink-2 text-14'],
  ['text-14 text-ink-1', 'text-blue-text', 'text-14 text-blue-text'],
  ['shadow-edge', 'shadow-pop', 'shadow-pop'],
  ['shadow-raised hover:shadow-edge', 'shadow-none', 'hover:shadow-edge shadow-none'],
  [
    'inset-shadow-edge shadow-card',
    'inset-shadow-ring-select',
    'shadow-card inset-shadow-ring-select',
  ],
  ['duration-micro ease-fast', 'duration-panel ease-spring', 'duration-panel ease-spring'],
  ['max-w-modal-sm w-drawer', 'max-w-modal w-full', 'max-w-modal w-full'],
  ['rounded-sm', 'rounded-pill', 'rounded-pill'],
  ['h-topbar pt-top', 'h-9 pt-2', 'h-9 pt-2'],
  ['animate-shimmer bg-shimmer', 'animate-none', 'bg-shimmer animate-none'],
  ['transition-colors', 'unseen group-hover:seen', 'unseen group-hover:seen'],
  ['bg-gen bg-accent', 'bg-bg-3', 'bg-gen bg-bg-3'],
  ['light:text-13', 'text-14', 'light:text-13 text-14'],
  ['my-own-class px-4', 'px-2', 'my-own-class px-2'],
])('"%s" joined with "%s" is "%s"', (own, given, joined) => {
  expect(cn(own, given)).toBe(joined)
})

test('absent classes are left out', () => {
  expect(cn('px-4', false, undefined, null, '', 'gap-2')).toBe('px-4 gap-2')
})
