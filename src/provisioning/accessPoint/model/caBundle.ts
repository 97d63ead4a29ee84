/** The certificates with which a controller recognises the service. */
export interface BootstrapCaBundle {
  bootstrap_host: string
  bootstrap_port: number | string
  bootstrap_root_ca_pem: string
  bootstrap_root_ca_next_pem?: string | null
}

const CONTROLLER_LIMIT = 8192

/** The text for the controller; null when it is longer than the controller can take. */
export function caBundleText(bundle: BootstrapCaBundle): string | null {
  const { bootstrap_host, bootstrap_port, bootstrap_root_ca_pem } = bundle
  const next = bundle.bootstrap_root_ca_next_pem
  const text = JSON.stringify({
    bootstrap_host,
    bootstrap_port,
    bootstrap_root_ca_pem,
    ...(next ? { bootstrap_root_ca_next_pem: next } : {}),
  })
  return text.length < CONTROLLER_LIMIT ? text : null
}
