import { type FormEvent, useState } from "react"
import { isHttpError, useFailureText } from "@/core/http"
import { useUnsaved } from "@/core/navigation"
import {
  getTagCategory,
  normalizeTagName,
  parseAutomationConfig,
  parseDeviceConfig,
  type TagCategoryId,
  type TagCreatePayload,
  tagSlug,
} from "@/core/tags"
import {
  Button,
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Input,
  Label,
  Spinner,
} from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { AutomationConfigBox } from "./AutomationConfigBox"
import { DeviceMasterSelect } from "./DeviceMasterSelect"

interface CreateTagMasterDialogProps {
  categoryId: TagCategoryId
  open: boolean
  onClose: () => void
  onCreate: (payload: TagCreatePayload) => Promise<unknown>
}

export function CreateTagMasterDialog(props: CreateTagMasterDialogProps) {
  const { t } = useTranslation()
  const category = t(getTagCategory(props.categoryId)?.nameKey ?? tKey(props.categoryId))
  const [name, setName] = useState("")
  const askToClose = useUnsaved(name.trim() !== "")
  return (
    <Dialog open={props.open} onOpenChange={(open) => !open && askToClose(props.onClose)}>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle className="pr-8 leading-snug">
            {t("tags.master_create.title", "Nuevo en {{category}}", { category })}
          </DialogTitle>
        </DialogHeader>
        <CreateForm {...props} name={name} setName={setName} />
      </DialogContent>
    </Dialog>
  )
}

type Submission = { kind: "idle" } | { kind: "sending" } | { kind: "failed"; text: string }

interface CreateFormProps extends CreateTagMasterDialogProps {
  name: string
  setName: (name: string) => void
}

function CreateForm({ categoryId, onClose, onCreate, name, setName }: CreateFormProps) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const [device, setDevice] = useState(parseDeviceConfig)
  const [automation, setAutomation] = useState(parseAutomationConfig)
  const [submission, setSubmission] = useState<Submission>({ kind: "idle" })
  const isNamed = normalizeTagName(name) !== ""
  const isValid = isNamed && (categoryId !== "device" || device.master_device_id !== null)
  const isSending = submission.kind === "sending"

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!isValid || isSending) return
    const display_name = name.trim()
    setSubmission({ kind: "sending" })
    try {
      await onCreate({
        slug: tagSlug(categoryId, name),
        display_name,
        category: categoryId,
        ...(categoryId === "device" ? { device_config: device } : {}),
        ...(categoryId === "automation" ? { automation_config: automation } : {}),
      })
      onClose()
    } catch (error) {
      const isTaken = isHttpError(error) && error.response?.status === 409
      setSubmission({
        kind: "failed",
        text: isTaken
          ? t("tags.master_create.collision", "Ya tenés algo llamado «{{name}}».", {
              name: display_name,
            })
          : failureText(error, t("tags.master_create.failed")),
      })
    }
  }

  return (
    <form onSubmit={submit} className="grid gap-4">
      <div className="grid gap-2">
        <Label htmlFor="create-master-name">{t("tags.master_create.name", "Nombre")}</Label>
        <Input
          id="create-master-name"
          data-testid="create-master-name"
          autoFocus
          autoComplete="off"
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
        {name.trim() !== "" && !isNamed && (
          <p role="status" className="text-sm text-muted-foreground">
            {t("tags.master_create.name_unusable")}
          </p>
        )}
      </div>
      {categoryId === "device" && <DeviceMasterSelect value={device} onChange={setDevice} />}
      {categoryId === "automation" && (
        <AutomationConfigBox value={automation} onChange={setAutomation} />
      )}
      {submission.kind === "failed" && (
        <p role="alert" data-testid="create-master-error" className="text-sm text-destructive">
          {submission.text}
        </p>
      )}
      <DialogFooter>
        <Button type="button" variant="outline" onClick={onClose}>
          {t("tags.cancel", "Cancelar")}
        </Button>
        <Button type="submit" data-testid="create-master-submit" disabled={!isValid || isSending}>
          {isSending && <Spinner className="text-current" />}
          {t("tags.master_create.submit", "Crear")}
        </Button>
      </DialogFooter>
    </form>
  )
}
