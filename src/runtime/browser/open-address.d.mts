interface Machine {
  env?: Record<string, string | undefined>
  root?: boolean
  platform?: string
}

export function openAddress(url: string, machine?: Machine): Promise<void>
