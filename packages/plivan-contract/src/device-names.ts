/** Windows takes these names for devices, whatever ending follows, and makes no file of them. */
const DEVICE_NAME = /^(con|prn|aux|nul|com[\d¹²³]|lpt[\d¹²³])(?=\s*(?:\.|$))/i

export const isDeviceName = (name: string) => DEVICE_NAME.test(name)

/** "Con... amor" becomes "Con_... amor". */
export const withoutDeviceName = (name: string) => name.replace(DEVICE_NAME, '$1_')
