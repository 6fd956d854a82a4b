import { Button, type ButtonProps } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'

type SendButtonProps = Omit<ButtonProps, 'children'> & {
  label: string
  /** Whether there is something to send. */
  ready: boolean
  sending?: boolean
}

export const SendButton = ({ label, ready, sending = false, ...rest }: SendButtonProps) => (
  <Button
    type="button"
    size="icon-round"
    variant={ready ? 'primary' : 'secondary'}
    aria-label={label}
    title={label}
    disabled={!ready || sending}
    {...rest}
  >
    {sending ? <Spinner tone="current" /> : <Icon name="arrow-up" />}
  </Button>
)
