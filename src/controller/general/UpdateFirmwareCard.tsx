import { ArrowUp } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import { useFwOtaEventsStore, useIsOnline } from "@/controller/commands"
import { postDeviceCommand } from "@/core/deviceApi"
import { failureReason } from "@/core/http"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { FirmwareProgressDialog } from "./FirmwareProgressDialog"
import { FIRMWARE_COMPONENTS } from "./firmwareParts"
import { useFirmware } from "./useFirmware"

export function UpdateFirmwareCard({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const online = useIsOnline()
  const { components, isUpdating } = useFirmware(deviceId)
  const [isConfirming, setConfirming] = useState(false)
  const [isStarting, setStarting] = useState(false)
  const [isSearching, setSearching] = useState(false)
  const [showsProgress, setShowsProgress] = useState(false)
  const hasUpdate = FIRMWARE_COMPONENTS.some(({ key }) => components?.[key]?.update_available)

  async function search() {
    setSearching(true)
    try {
      await postDeviceCommand(deviceId, { action: "ota_poll_now" })
      toast.success(t("velkor_fan.general.fw_searching", "Checking for updates…"))
    } catch (error) {
      toast.error(
        t("velkor_fan.general.fw_search_failed", "Could not check for updates: {{err}}", {
          err: failureReason(error, "unknown_error"),
        }),
      )
    }
    setSearching(false)
  }

  async function start() {
    setStarting(true)
    const firmware = useFwOtaEventsStore.getState()
    firmware.noteStart(deviceId)
    try {
      await postDeviceCommand(deviceId, { action: "ota_start_all" })
      setShowsProgress(true)
    } catch (error) {
      firmware.forgetStart(deviceId)
      toast.error(
        t("velkor_fan.general.fw_failed", "Could not start update: {{err}}", {
          err: failureReason(error, "unknown_error"),
        }),
      )
    }
    setStarting(false)
    setConfirming(false)
  }

  return (
    <>
      <ul data-testid="fw-rows" className="divide-y">
        {FIRMWARE_COMPONENTS.map(({ key, label, Icon }) => {
          const { version, avail_version, update_available } = components?.[key] ?? {}
          return (
            <li
              key={key}
              data-testid={`fw-comp-${key}`}
              className="flex min-h-11 items-center gap-2 text-sm"
            >
              <Icon aria-hidden="true" className="size-4 text-muted-foreground" />
              <span className="font-medium">{t(...label)}</span>
              <span className="tabular ml-auto">V {version ?? "—"}</span>
              {update_available && avail_version && (
                <span data-testid={`fw-avail-${key}`} className="tabular font-medium text-leaf">
                  → {avail_version}
                </span>
              )}
              {update_available && (
                <ArrowUp
                  data-testid={`fw-arrow-${key}`}
                  aria-hidden="true"
                  className="size-4 text-leaf"
                />
              )}
            </li>
          )
        })}
      </ul>
      {isConfirming && (isStarting || !isUpdating) ? (
        <div data-testid="fw-confirm" className="space-y-3 rounded-xl bg-warn/10 p-3">
          <p className="text-sm">
            {t(
              "velkor_fan.general.fw_confirm_text",
              "Are you sure? You must be present with the device and keep your equipment under control for a few minutes.",
            )}
          </p>
          <div className="flex flex-wrap gap-2">
            <Button data-testid="fw-confirm-yes" disabled={isStarting || !online} onClick={start}>
              ✓ {t("velkor_fan.general.fw_confirm_yes", "Yes, update")}
            </Button>
            <Button
              variant="outline"
              data-testid="fw-confirm-no"
              disabled={isStarting}
              onClick={() => setConfirming(false)}
            >
              ✕ {t("velkor_fan.general.fw_confirm_no", "Cancel")}
            </Button>
          </div>
        </div>
      ) : (
        <div className="flex flex-wrap gap-2">
          <Button
            variant="outline"
            data-testid="fw-search"
            disabled={isSearching || isStarting || !online}
            onClick={search}
          >
            {t("velkor_fan.general.fw_search", "Check for updates")}
          </Button>
          {isUpdating ? (
            <Button data-testid="fw-show-progress" onClick={() => setShowsProgress(true)}>
              {t("velkor_fan.general.fw_updating_title", "Updating firmware…")}
            </Button>
          ) : (
            hasUpdate && (
              <Button
                data-testid="fw-update-now"
                disabled={isStarting || !online}
                onClick={() => setConfirming(true)}
              >
                {t("velkor_fan.general.fw_update_now", "Update now")}
              </Button>
            )
          )}
        </div>
      )}
      {components && (
        <FirmwareProgressDialog
          open={showsProgress}
          onClose={() => setShowsProgress(false)}
          components={components}
        />
      )}
    </>
  )
}
