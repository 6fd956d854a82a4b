import { Icon, type IconName } from '../look/icon.tsx'
import { toast } from './toast.tsx'

/** Confirms a change. `icon` replaces the usual check mark. */
export const notify = (message: string, icon?: IconName) =>
  toast.success(message, icon && { icon: <Icon name={icon} className="text-green" /> })
