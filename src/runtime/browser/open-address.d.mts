interface Machine {
  env?: Record<string, string | undefined>
  root?: boolean
}

export function openAddress(url: string, machine?: Machine): Promise<void>
