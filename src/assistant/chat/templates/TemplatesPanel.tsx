import {
  Bell,
  CircuitBoard,
  Droplets,
  Leaf,
  Lightbulb,
  type LucideIcon,
  NotebookText,
  Plus,
  SlidersHorizontal,
  Thermometer,
  Trash2,
  Zap,
} from "lucide-react"
import { type FormEvent, useState } from "react"
import { toast } from "sonner"
import { Button, ConfirmDialog, Input } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useOwnTemplates } from "./ownTemplates"

const BUILTIN_PROMPT_TEMPLATES = [
  { name: "room_status", icon: Leaf },
  { name: "active_alerts", icon: Bell },
  { name: "temp_history", icon: Thermometer },
  { name: "consumption", icon: Zap },
  { name: "thresholds", icon: SlidersHorizontal },
  { name: "devices", icon: CircuitBoard },
  { name: "vpd_check", icon: Droplets },
  { name: "recommendations", icon: Lightbulb },
] as const

export function TemplatesPanel({ onSelect }: { onSelect: (prompt: string) => void }) {
  const { t } = useTranslation()
  const { templates, add, remove } = useOwnTemplates()
  const [draft, setDraft] = useState({ title: "", prompt: "" })
  const [adding, setAdding] = useState(false)

  function save(event: FormEvent) {
    event.preventDefault()
    const [title, prompt] = [draft.title.trim(), draft.prompt.trim()]
    if (!title || !prompt) return
    if (!add(title, prompt)) return toast.error(t("tags.config.save_failed"))
    setDraft({ title: "", prompt: "" })
    setAdding(false)
  }

  return (
    <section className="space-y-3">
      <h3 className="font-semibold">{t("ai_chat.templates")}</h3>
      <ul className="-mx-2">
        {BUILTIN_PROMPT_TEMPLATES.map(({ name, icon }) => (
          <TemplateItem
            key={name}
            icon={icon}
            title={t(`ai_chat.tmpl_${name}_title`)}
            prompt={t(`ai_chat.tmpl_${name}_prompt`)}
            onSelect={onSelect}
          />
        ))}
      </ul>
      {templates.length > 0 && (
        <>
          <h4 className="text-sm font-medium text-muted-foreground">{t("ai_chat.my_templates")}</h4>
          <ul className="-mx-2">
            {templates.map(({ id, title, prompt }) => (
              <TemplateItem
                key={id}
                icon={NotebookText}
                title={title}
                prompt={prompt}
                onSelect={onSelect}
                onDelete={() => remove(id)}
              />
            ))}
          </ul>
        </>
      )}
      {adding ? (
        <form onSubmit={save} className="space-y-2">
          {(["title", "prompt"] as const).map((field) => (
            <Input
              key={field}
              value={draft[field]}
              aria-label={t(`ai_chat.template_${field}_placeholder`)}
              placeholder={t(`ai_chat.template_${field}_placeholder`)}
              onChange={(event) => setDraft({ ...draft, [field]: event.target.value })}
            />
          ))}
          <div className="flex justify-end gap-2">
            <Button type="button" variant="outline" onClick={() => setAdding(false)}>
              {t("ai_chat.cancel")}
            </Button>
            <Button type="submit" disabled={!draft.title.trim() || !draft.prompt.trim()}>
              {t("ai_chat.save")}
            </Button>
          </div>
        </form>
      ) : (
        <Button variant="outline" className="w-full" onClick={() => setAdding(true)}>
          <Plus aria-hidden="true" />
          {t("ai_chat.new_template")}
        </Button>
      )}
    </section>
  )
}

interface TemplateItemProps {
  icon: LucideIcon
  title: string
  prompt: string
  onSelect: (prompt: string) => void
  /** False when it is still there. */
  onDelete?: () => boolean
}

function TemplateItem({ icon: Icon, title, prompt, onSelect, onDelete }: TemplateItemProps) {
  const { t } = useTranslation()
  const [isAsking, setAsking] = useState(false)
  return (
    <li className="group relative rounded-md transition-colors hover:bg-muted">
      <button
        type="button"
        onClick={() => onSelect(prompt)}
        className="flex w-full items-center gap-3 px-3 py-2 text-left text-sm"
      >
        <Icon aria-hidden="true" className="size-4 shrink-0 text-leaf" />
        <span className="min-w-0 flex-1">
          <span className="block truncate font-medium">{title}</span>
          <span className="block truncate text-xs text-muted-foreground">{prompt}</span>
        </span>
        {onDelete && <span className="w-8 shrink-0" />}
      </button>
      {onDelete && (
        <Button
          variant="ghost"
          size="icon"
          aria-label={`${t("ai_chat.delete")}: ${title}`}
          onClick={() => setAsking(true)}
          className="absolute top-1 right-0 opacity-0 group-hover:opacity-100 focus-visible:opacity-100 pointer-coarse:opacity-100"
        >
          <Trash2 />
        </Button>
      )}
      {onDelete && (
        <ConfirmDialog
          destructive
          open={isAsking}
          onOpenChange={setAsking}
          title={t("rooms.delete_confirm", { name: title })}
          confirmLabel={t("ai_chat.delete")}
          cancelLabel={t("ai_chat.cancel")}
          onConfirm={() => onDelete() || Promise.reject(new Error("still there"))}
        />
      )}
    </li>
  )
}
