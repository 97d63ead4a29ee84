interface Endpoint {
  ip: string
  port: number
  prefix: number | null
}

/** Commands that open the copy's port for the local network alone; null when its size is unknown. */
export function firewallCommands({ ip, port, prefix }: Endpoint) {
  const parts = /^\d{1,3}(\.\d{1,3}){3}$/.test(ip) ? ip.split(".").map(Number) : []
  if (parts.length !== 4 || parts.some((part) => part > 255)) return null
  if (prefix === null || !Number.isInteger(prefix) || prefix < 8 || prefix > 30) return null
  const network = parts.map((part, index) => {
    const fixedBits = Math.min(8, Math.max(0, prefix - index * 8))
    return part & (0xff << (8 - fixedBits))
  })
  const rule = `from ${network.join(".")}/${prefix} to any port ${port} proto tcp`
  return { allow: `sudo ufw allow ${rule}`, remove: `sudo ufw delete allow ${rule}` }
}
