import type { Style } from './style.ts'
import { background } from './styles/background.ts'
import { band } from './styles/band.ts'
import { bigword } from './styles/bigword.ts'
import { blurin } from './styles/blurin.ts'
import { captions } from './styles/captions.ts'
import { countdown } from './styles/countdown.ts'
import { curve } from './styles/curve.ts'
import { diecut } from './styles/diecut.ts'
import { echo } from './styles/echo.ts'
import { frost } from './styles/frost.ts'
import { glass } from './styles/glass.ts'
import { holo } from './styles/holo.ts'
import { label } from './styles/label.ts'
import { marker } from './styles/marker.ts'
import { notif } from './styles/notif.ts'
import { pollStyle } from './styles/poll.ts'
import { puffy } from './styles/puffy.ts'
import { ransom } from './styles/ransom.ts'
import { sparkle } from './styles/sparkle.ts'
import { stackStyle } from './styles/stack.ts'
import { stamp } from './styles/stamp.ts'
import { stompStyle } from './styles/stomp.ts'
import { strong } from './styles/strong.ts'
import { tiktok } from './styles/tiktok.ts'
import { typewriter } from './styles/typewriter.ts'
import { vlog } from './styles/vlog.ts'
import { windowsStyle } from './styles/windows.ts'

/** Every look, in display order. */
export const STYLES: readonly Style[] = [
  diecut,
  stamp,
  puffy,
  ransom,
  holo,
  countdown,
  pollStyle,
  stompStyle,
  captions,
  blurin,
  vlog,
  label,
  bigword,
  notif,
  windowsStyle,
  glass,
  marker,
  tiktok,
  sparkle,
  frost,
  stackStyle,
  echo,
  typewriter,
  strong,
  curve,
  background,
  band,
]
