import { Icon, type IconName } from '../look/icon.tsx'
import { toast } from './toast.tsx'

/** Confirms a change. Another icon takes the place of the usual check mark. */
export const notify = (message: string, icon: IconName = 'check-circle') =>
  icon === 'check-circle'
    ? toast.success(message)
    : toast(message, { icon: <Icon name={icon} className="text-green-text" /> })
