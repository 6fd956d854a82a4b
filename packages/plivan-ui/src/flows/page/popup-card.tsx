import { OFFER_BUTTONS, type SignupForm } from '@plivan/contract/records/signup-form.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.signup.popup

interface PopupCardProps extends Pick<SignupForm, 'headline' | 'offer'> {
  /** Whether the form also asks for a phone number. */
  sms: boolean
}

/** The sign-up form as visitors see it, white in both themes. */
export const PopupCard = ({ headline, offer, sms }: PopupCardProps) => (
  <div className="relative flex w-full flex-col gap-2 rounded-10 bg-white p-4 text-11 text-[#3a3d46] shadow-modal">
    <Icon name="x" size={12} className="absolute top-2.5 right-2.5 text-[#8a8d98]" />
    <p dir="auto" className="mr-4 text-13 font-semibold wrap-break-word text-[#15161b]">
      {headline}
    </p>
    <p>
      {COPY.text}
      {sms && COPY.textSms}.
    </p>
    <input
      readOnly
      tabIndex={-1}
      aria-label={COPY.placeholder}
      placeholder={COPY.placeholder}
      className="h-7 min-w-0 rounded-6 px-2.5 text-11 inset-ring inset-ring-[#d5d7de] outline-none placeholder:text-[#686b76]"
    />
    <button
      type="button"
      onClick={() => notify(COPY.toast, 'info')}
      className="h-7 truncate rounded-6 bg-[#24342c] px-2 text-center text-11 font-semibold text-white"
    >
      {OFFER_BUTTONS[offer]}
    </button>
    <p className="text-center text-10 text-[#686b76]">{COPY.note}</p>
  </div>
)
