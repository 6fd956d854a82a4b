import { cn } from '../../lib/cn.ts'
import { Button, type ButtonProps } from '../buttons/button.tsx'

const LOOKS = {
  white: 'bg-white font-semibold text-[#15161b] hover:bg-[#e9e9ec] hover:text-[#15161b]',
  glass: 'bg-black/50 text-white hover:bg-black/70',
  /**
   * Blurs the picture behind the button, so that the label stays readable above any text in the
   * picture.
   */
  frost: 'bg-black/60 text-white backdrop-blur-lg hover:bg-black/75',
  /** For actions that wait for the operator. */
  amber:
    'bg-amber font-semibold text-on-amber hover:bg-amber hover:text-on-amber hover:brightness-110',
}

type MediaButtonProps = Omit<ButtonProps, 'variant' | 'cost'> & { look?: keyof typeof LOOKS }

/** A button on top of a picture. It looks the same in the light and the dark theme. */
export const MediaButton = ({
  look = 'glass',
  size = 'sm',
  className,
  ...rest
}: MediaButtonProps) => (
  <Button variant="overlay" size={size} className={cn(LOOKS[look], className)} {...rest} />
)
