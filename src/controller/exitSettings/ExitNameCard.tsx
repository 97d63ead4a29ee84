import { useRef, useState } from "react"
import { exitNameKey, updateExitNames } from "@/controller/fields"
import { useEscapeKey, useWhenGone } from "@/controller/panel"
import { useSetpointMutation } from "@/controller/setpoint"
import { Card, Input, isEnter } from "@/core/ui"
import { useTranslation } from "@/i18n"

function useExitNameSave(deviceId: string) {
  const { t } = useTranslation()
  return useSetpointMutation(deviceId, {
    updateFn: updateExitNames,
    successMessage: t("velkor_fan.exits.name_saved", "Nombre de la salida guardado"),
    errorFallback: t(
      "velkor_fan.exits.name_save_failed",
      "No se pudo guardar el nombre de la salida",
    ),
  })
}

interface ExitNameCardProps {
  deviceId: string
  exitNum: number
  name: string | undefined
  disabled: boolean
}

export function ExitNameCard({ deviceId, exitNum, name = "", disabled }: ExitNameCardProps) {
  const { t } = useTranslation()
  const { mutate, isPending } = useExitNameSave(deviceId)
  const [typed, setTyped] = useState<string>()
  const [isEditing, setEditing] = useState(false)
  const isCancelled = useRef(false)
  // The field may be left, and its screen go, before the save is drawn.
  const isSending = useRef(false)
  useEscapeKey(isEditing, () => {
    isCancelled.current = true
  })
  const id = `exit-name-${exitNum}`

  function commit() {
    const next = isCancelled.current ? undefined : typed?.trim()
    isCancelled.current = false
    if (isSending.current) return
    if (next === undefined || next === name) setTyped(undefined)
    // A name that couldn't be saved stays in its field.
    else {
      isSending.current = true
      mutate(
        { [exitNameKey(exitNum)]: next },
        {
          onSuccess: () => setTyped(undefined),
          onSettled: () => {
            isSending.current = false
          },
        },
      )
    }
  }
  useWhenGone(commit)

  return (
    <Card className="flex flex-wrap items-center gap-x-3 px-4 py-2.5">
      <label htmlFor={id} className="text-sm font-medium">
        {t("velkor_fan.exits.name_label", "Name")}
      </label>
      <Input
        id={id}
        data-testid={id}
        name={exitNameKey(exitNum)}
        className="h-11 w-auto min-w-0 flex-1 basis-40 text-base"
        maxLength={20}
        autoComplete="off"
        placeholder={t("velkor_fan.exits.exit_label", "Exit {{n}}", { n: exitNum })}
        aria-label={t("velkor_fan.exits.name_aria", "Name of exit {{n}}", { n: exitNum })}
        disabled={disabled || isPending}
        value={typed ?? name}
        onChange={(event) => setTyped(event.target.value.replace(/[\p{Cc}\p{Zl}\p{Zp}]/gu, ""))}
        onKeyDown={(event) => isEnter(event) && event.currentTarget.blur()}
        onFocus={() => setEditing(true)}
        onBlur={() => {
          setEditing(false)
          commit()
        }}
      />
    </Card>
  )
}
