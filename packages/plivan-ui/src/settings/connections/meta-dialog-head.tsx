import { DialogDescription, DialogTitle } from '../../kit/layers/dialog.tsx'
import { PlatformMark } from '../../kit/look/platform-mark.tsx'

export const MetaDialogHead = ({ title, sub }: { title: string; sub: string }) => (
  <div className="flex items-center gap-3.5 pr-8">
    <PlatformMark id="meta" name="Meta" />
    <div className="min-w-0">
      <DialogTitle>{title}</DialogTitle>
      <DialogDescription>{sub}</DialogDescription>
    </div>
  </div>
)
