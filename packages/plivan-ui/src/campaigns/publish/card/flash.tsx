import { cn } from '../../../lib/cn.ts'

/** Highlights the element below it once. A new `key` plays it again. */
export const Flash = ({ className }: { className: string }) => (
  <span
    aria-hidden
    className={cn(
      'pointer-events-none absolute inset-0 animate-[fade-in_1.2s_ease-out_reverse_both] inset-ring-2 inset-ring-blue motion-reduce:hidden',
      className,
    )}
  />
)
