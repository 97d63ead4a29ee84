import { useEffect, useState } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import { type ScannedNetwork, scanDeviceNetworks } from "@/provisioning/accessPoint"
import { wait } from "@/provisioning/registration"
import { useLeaveSignal } from "../useLeaveSignal"

const ATTEMPTS = 5
const PAUSE_MS = 3000

type SetFlag = (value: boolean) => void

export function useNetworkForm(setScanning: SetFlag, setSubmitting: SetFlag) {
  const { t } = useTranslation()
  const leaveSignal = useLeaveSignal()
  const [ssid, setSsid] = useState("")
  const [password, setPassword] = useState("")
  const [networks, setNetworks] = useState<ScannedNetwork[]>([])
  const [showManual, setShowManual] = useState(false)
  const scanned = networks.some((network) => network.ssid === ssid)

  useEffect(() => {
    setSubmitting(false)
    return () => setScanning(false)
  }, [setScanning, setSubmitting])

  async function scan() {
    const signal = leaveSignal()
    let anyFailed = false
    setScanning(true)
    for (let n = 1; n <= ATTEMPTS && !signal.aborted; n++) {
      try {
        const found = await scanDeviceNetworks({ signal })
        if (signal.aborted) return
        if (found.length === 0) continue
        setNetworks(found.toSorted((a, b) => b.rssi - a.rssi))
        setShowManual(false)
        if (n > 1) toast.success(t("provisioning.wifi_step.scan_success_retry"))
        return setScanning(false)
      } catch (error) {
        if (signal.aborted) return
        anyFailed = true
        if (n === ATTEMPTS) logger.error("WiFi scan error after retries:", error)
        else {
          toast.info(t("provisioning.wifi_step.scan_retrying", { n, max: ATTEMPTS }))
          await wait(PAUSE_MS, signal)
        }
      }
    }
    if (signal.aborted) return
    if (anyFailed) toast.error(t("provisioning.wifi_step.error_scan"))
    else toast.info(t("provisioning.wifi_step.no_networks"))
    setShowManual(true)
    setScanning(false)
  }

  return {
    ssid,
    setSsid,
    password,
    setPassword,
    networks,
    scanned,
    /** A scanned name may end in a blank; a typed one ends in one by mistake. */
    ssidToSend: scanned ? ssid : ssid.trim(),
    showManual,
    showList: () => setShowManual(false),
    choose(name: string) {
      setSsid(name)
      setShowManual(true)
    },
    scan: () => void scan(),
    leaveSignal,
  }
}

export type NetworkForm = ReturnType<typeof useNetworkForm>
