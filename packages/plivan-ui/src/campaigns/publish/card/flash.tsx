import { cn } from '../../../lib/cn.ts'

/** Highlights its parent element once. A new `key` repeats the animation. */
export const Flash = ({ className }: { className: string }) => (
  <span
    aria-hidden
    className={cn(
      'pointer-events-none absolute inset-0 animate-[fade-in_0.9s_ease-out_reverse_both] inset-ring-2 inset-ring-blue motion-reduce:hidden',
      className,
    )}
  />
)
