/*
 * Shows a restart button and, once the restart is confirmed, follows the device until it is back
 * or the wait times out. start() sends the command and sets the first phases; alongside it an
 * effect feeds the online flag and a one-second clock to nextRestart, which decides the next phase
 * and its outcome. The button returns when the phase is idle again.
 */
import { RotateCcw } from "lucide-react"
import { useEffect, useState } from "react"
import { toast } from "sonner"
import { useIsOnline } from "@/controller/commands"
import { postDeviceCommand } from "@/core/deviceApi"
import { failureReason } from "@/core/http"
import { errorMessageOr, logger } from "@/core/log"
import { Button, Spinner } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { nextRestart, type Restart, type RestartPhase } from "./model/restart"
import { useFirmware } from "./useFirmware"

/**
 * Translation key and fallback text, spread into t(). Idle has no entry because the button is
 * shown then.
 */
const STATUS_TEXTS: Record<Exclude<RestartPhase, "idle">, [TextKey, string]> = {
  sending: ["velkor_fan.general.restart_status_sending", "Sending command…"],
  "waiting-offline": ["velkor_fan.general.restart_status_offline", "Waiting device to reboot…"],
  "waiting-online": ["velkor_fan.general.restart_status_online", "Waiting device to come back…"],
}

export function DeviceActionsCard({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const online = useIsOnline()
  const { isUpdating } = useFirmware(deviceId)
  const [restart, setRestart] = useState<Restart>({ phase: "idle", since: 0 })
  // performance.now() isn't moved by changes to the system clock, so elapsed times stay right.
  const [now, setNow] = useState(() => performance.now())
  const { phase, since } = restart

  useEffect(() => {
    if (phase === "idle") return
    // No ticker runs while idle, so `now` may be long out of date when a restart begins.
    setNow(performance.now())
    const ticker = setInterval(() => setNow(performance.now()), 1000)
    return () => clearInterval(ticker)
  }, [phase])

  useEffect(() => {
    // `since` is taken fresh while `now` dates from the last tick, so `since` can be the later
    // one; the maximum keeps the elapsed time from going negative.
    const next = nextRestart(restart, online, Math.max(now, restart.since))
    // Compares by identity: nextRestart has to return the same object when nothing changed, or
    // this effect would set state and run again endlessly.
    if (next.restart !== restart) setRestart(next.restart)
    if (next.outcome === "complete") {
      toast.success(t("velkor_fan.general.restart_complete", "Device restarted successfully"))
    } else if (next.outcome === "timeout") {
      toast.error(
        t("velkor_fan.general.restart_timeout", "Restart timeout — device did not respond"),
      )
    }
  }, [restart, online, now, t])

  async function start() {
    const question = t(
      "velkor_fan.general.restart_confirm",
      "Restart device? It will be offline for ~60s.",
    )
    if (!window.confirm(question)) return
    setRestart({ phase: "sending", since: performance.now() })
    try {
      await postDeviceCommand(deviceId, { action: "restart" })
      // The effect may have moved the restart on while the request was in flight; a late answer
      // must not pull it back to waiting.
      setRestart((current) =>
        current.phase === "sending"
          ? { phase: "waiting-offline", since: performance.now() }
          : current,
      )
      toast.success(t("velkor_fan.general.restart_sent", "Restart command sent"))
    } catch (error) {
      logger.error(
        "[DeviceActionsCard] restart command failed:",
        errorMessageOr(error, "unknown_error"),
      )
      toast.error(
        t("velkor_fan.general.restart_failed", "Could not send restart: {{err}}", {
          err: failureReason(error, "unknown_error"),
        }),
      )
      setRestart({ phase: "idle", since: performance.now() })
    }
  }

  // The seconds shown start again whenever `since` is renewed: with since 61000 and now 65400 it
  // reads 4 s.
  return (
    <div className="flex flex-wrap items-center gap-3">
      <div className="min-w-0 flex-1 basis-48">
        <p className="text-sm font-medium">
          {t("velkor_fan.general.restart_device", "Restart Device")}
        </p>
        <p className="text-xs text-muted-foreground">
          {isUpdating
            ? t("velkor_fan.general.fw_updating_title", "Updating firmware…")
            : t(
                "velkor_fan.general.restart_description",
                "Safely restart STM32 and ESP32 — same as the quick power cycle.",
              )}
        </p>
      </div>
      {phase === "idle" ? (
        <Button
          variant="outline"
          data-testid="restart-device-btn"
          // An interrupted update may leave a controller without firmware.
          disabled={!online || isUpdating}
          onClick={start}
        >
          <RotateCcw aria-hidden="true" />
          {t("velkor_fan.general.btn_restart", "Restart")}
        </Button>
      ) : (
        <p role="status" className="flex min-h-11 items-center gap-2 text-sm">
          <Spinner />
          {t(...STATUS_TEXTS[phase])}
          <span className="tabular" aria-hidden="true">
            {Math.max(0, Math.floor((now - since) / 1000))} s
          </span>
        </p>
      )}
    </div>
  )
}
