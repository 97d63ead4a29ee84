import { useQueryClient } from "@tanstack/react-query"
import { toast } from "sonner"
import { findWaitingTab, isTabDirty } from "@/controller/departure"
import { type SetpointDocument, setpointKey } from "@/controller/setpoint"
import { isHttpError } from "@/core/http"
import { useSendOnce } from "@/core/reads"
import { useTranslation } from "@/i18n"
import { presetsKey } from "./api"
import { usePresetsContext } from "./context"
import { refusalOf } from "./model/refusal"

type Action = "create" | "apply" | "save" | "rename" | "delete"

interface ActionOptions {
  action: Action
  needsDevice: boolean
  run(): Promise<unknown>
}

export function usePresetAction(deviceId: string, disabled: boolean, online: boolean) {
  const { mutateAsync: send } = useSendOnce({
    mutationFn: (run: ActionOptions["run"]) => run(),
    touches: [presetsKey(deviceId), setpointKey(deviceId)],
  })
  const { t } = useTranslation()
  const { locked, setBusy } = usePresetsContext()
  const cache = useQueryClient()

  function showRefusal(error: unknown, action: Action) {
    const response = isHttpError(error) ? error.response : undefined
    const refusal = refusalOf(response?.data?.detail, response?.status)
    const text = {
      "report-unavailable": () =>
        t("velkor_fan.general.preset_report_unavailable", "No received configuration to save"),
      invalid: () =>
        t(
          "velkor_fan.general.preset_invalid",
          "This preset contains invalid or incomplete settings. Save a new preset from the received configuration.",
        ),
      "invalid-fields": () =>
        t(
          "velkor_fan.general.preset_invalid_fields",
          "Cannot apply these settings: {{fields}}",
          refusal.kind === "invalid-fields" ? { fields: refusal.fields } : {},
        ),
      changed: () =>
        t(
          "velkor_fan.general.preset_changed",
          "This preset changed. Select it again to review the new settings.",
        ),
      "name-taken": () => t("velkor_fan.general.preset_conflict", "Name already in use"),
      other: () => t(`velkor_fan.general.preset_${action}_failed`, "Action failed"),
    }[refusal.kind]
    toast.error(text())
  }

  /** Resolves to whether it was done; the reason for a refusal has been shown. */
  return async function runPresetAction(options: ActionOptions): Promise<boolean> {
    if (locked.current || disabled || (options.needsDevice && !online)) return false
    // The service takes what the controller last reported: the preset would hold the old value.
    const takesReport = options.action === "create" || options.action === "save"
    const document = cache.getQueryData<SetpointDocument>(setpointKey(deviceId))
    const waiting = takesReport && document && findWaitingTab(deviceId, document)
    if (waiting) {
      const state = isTabDirty(deviceId, waiting)
        ? t("velkor_fan.unsaved_changes", "Unsaved changes")
        : t("velkor_fan.device_unconfirmed", "El equipo aún no confirma tu cambio")
      toast.warning(`${t(`velkor_fan.tabs.${waiting}`)}: ${state}`)
      return false
    }
    locked.current = true
    setBusy(true)
    try {
      await send(options.run)
      return true
    } catch (error) {
      showRefusal(error, options.action)
      return false
    } finally {
      locked.current = false
      setBusy(false)
    }
  }
}
