import { toast } from "sonner"
import { CommandPollingTimeoutError, type CommandStatus } from "@/core/deviceApi"
import { failureReason } from "@/core/http"
import { useTranslation } from "@/i18n"

/** Tells how a relay command went, unless it went well: then the relay itself shows it. */
export function useRelayNews() {
  const { t } = useTranslation()
  return {
    tellEnd({ status }: CommandStatus): void {
      if (status === "success" || status === "pending") return
      toast.error(t("velkor_fan.command_status", "Comando {{status}}", { status }))
    },
    tellFailure(error: unknown): void {
      // No answer in time is no failure: the telemetry will show whether the relay moved.
      if (error instanceof CommandPollingTimeoutError) {
        toast.warning(t("velkor_fan.device_unconfirmed", "El equipo aún no confirma tu cambio"))
        return
      }
      const message = failureReason(error, "unknown_error")
      toast.error(
        t("velkor_fan.command_send_error", "Error al enviar el comando: {{message}}", { message }),
      )
    },
  }
}
