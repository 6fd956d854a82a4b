/** Windows reserves these names for devices, with any extension, and creates no such files. */
const DEVICE_NAME = /^(con|prn|aux|nul|com[\d¹²³]|lpt[\d¹²³])(?=\s*(?:\.|$))/i

export const isDeviceName = (name: string) => DEVICE_NAME.test(name)

/** "Con... amor" becomes "Con_... amor". */
export const withoutDeviceName = (name: string) => name.replace(DEVICE_NAME, '$1_')
