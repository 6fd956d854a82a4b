import type { ComponentProps } from 'react'
import { Icon, type IconName } from '../look/icon.tsx'
import { Button, type ButtonSize, type ButtonVariant } from './button.tsx'

type OutLinkProps = ComponentProps<'a'> & {
  href: string
  icon?: IconName
  variant?: ButtonVariant
  size?: ButtonSize
}

/** A link styled as a button. The desktop application opens it in the system browser. */
export const OutLink = ({ icon, variant, size, className, children, ...rest }: OutLinkProps) => (
  <Button asChild variant={variant} size={size} className={className}>
    <a target="_blank" rel="noreferrer" {...rest}>
      {icon && <Icon name={icon} />}
      {children}
    </a>
  </Button>
)
