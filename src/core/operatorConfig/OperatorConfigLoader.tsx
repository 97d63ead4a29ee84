import { useEffect } from "react"
import { useAuthStore } from "@/core/session"
import { fetchOperatorConfig } from "./fetchOperatorConfig"
import { DEFAULT_OPERATOR_CONFIG } from "./model/defaults"
import { useOperatorConfigStore } from "./store"

const OPERATOR_CONFIG_RETRY_COUNT = 1
const OPERATOR_CONFIG_RETRY_DELAY_MS = 1500

export function OperatorConfigLoader() {
  const tenantId = useAuthStore((state) => (state.isAuthenticated ? state.user?.tenant_id : null))
  const setOperatorConfig = useOperatorConfigStore((state) => state.setOperatorConfig)

  useEffect(() => {
    if (!tenantId) {
      setOperatorConfig(DEFAULT_OPERATOR_CONFIG)
      return
    }
    let cancelled = false
    let retry: ReturnType<typeof setTimeout> | undefined

    async function load(retriesLeft: number) {
      const config = await fetchOperatorConfig()
      if (cancelled) return
      if (config === DEFAULT_OPERATOR_CONFIG && retriesLeft > 0) {
        retry = setTimeout(() => void load(retriesLeft - 1), OPERATOR_CONFIG_RETRY_DELAY_MS)
      } else {
        setOperatorConfig(config)
      }
    }
    void load(OPERATOR_CONFIG_RETRY_COUNT)
    return () => {
      cancelled = true
      clearTimeout(retry)
    }
  }, [tenantId, setOperatorConfig])

  return null
}
