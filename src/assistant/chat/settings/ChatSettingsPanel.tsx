import { type ReactNode, useEffect, useId, useState } from "react"
import { TTS_VOICES, useVoiceSettingsStore } from "@/assistant/service/speech"
import {
  cn,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
  Switch,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type ModelTier, useModelTier } from "./modelTier"
import { type ChatSettings, readChatSettings, writeChatSettings } from "./storedSettings"

export function ChatSettingsPanel() {
  const { t } = useTranslation()
  const [settings, setSettings] = useState(readChatSettings)
  useEffect(() => writeChatSettings(settings), [settings])
  const change = (members: Partial<ChatSettings>) => setSettings({ ...settings, ...members })

  return (
    <section className="space-y-4">
      <h3 className="font-semibold">{t("ai_chat.settings_title")}</h3>
      <ChatSettingToggle
        label={t("ai_chat.sound")}
        state={settings.soundEnabled}
        onChange={(soundEnabled) => change({ soundEnabled })}
      />
      <ChatSettingSelect
        label={t("ai_chat.mode")}
        value={settings.defaultMode}
        options={[
          { value: "ask", label: t("ai_chat.ask") },
          { value: "agent", label: t("ai_chat.agent") },
        ]}
        onChange={(defaultMode) => change({ defaultMode })}
      />
      <ChatSettingSelect
        label={t("ai_chat.theme")}
        value={settings.theme}
        options={[
          { value: "dark", label: t("ai_chat.dark") },
          { value: "light", label: t("ai_chat.light") },
        ]}
        onChange={(theme) => change({ theme })}
      />
      <ChatSettingSelect
        label={t("ai_chat.language")}
        value={settings.language}
        options={[
          { value: "es", label: "Español" },
          { value: "en", label: "English" },
        ]}
        onChange={(language) => change({ language })}
      />
      <ModelTierSection />
      <VoiceSettingsSection />
    </section>
  )
}

function Row({ children }: { children: ReactNode }) {
  return <div className="flex min-h-11 items-center justify-between gap-3 text-sm">{children}</div>
}

interface ChatSettingToggleProps {
  label: string
  state: boolean
  onChange: (state: boolean) => void
}

function ChatSettingToggle({ label, state, onChange }: ChatSettingToggleProps) {
  return (
    <Row>
      {label}
      <Switch aria-label={label} checked={state} onCheckedChange={onChange} />
    </Row>
  )
}

interface ChatSettingSelectProps<Value extends string> {
  label: string
  value: Value
  options: readonly { value: Value; label: string }[]
  onChange: (value: Value) => void
}

function ChatSettingSelect<Value extends string>(props: ChatSettingSelectProps<Value>) {
  return (
    <Row>
      {props.label}
      <Select value={props.value} onValueChange={(value) => props.onChange(value as Value)}>
        <SelectTrigger aria-label={props.label} className="w-36">
          <SelectValue />
        </SelectTrigger>
        <SelectContent>
          {props.options.map(({ value, label }) => (
            <SelectItem key={value} value={value}>
              {label}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
    </Row>
  )
}

const TIERS: { tier: ModelTier; labelKey: "ai_chat.tier_pro" | "ai_chat.tier_eco" }[] = [
  { tier: "pro", labelKey: "ai_chat.tier_pro" },
  { tier: "eco", labelKey: "ai_chat.tier_eco" },
]

function ModelTierSection() {
  const { t } = useTranslation()
  const { tier: chosen, balance, isDisabled, choose } = useModelTier()
  const heading = useId()
  return (
    <div className="space-y-2 border-t pt-4 text-sm">
      <h4 id={heading} className="font-medium">
        {t("ai_chat.model_tier_label")}
      </h4>
      <div
        role="radiogroup"
        aria-labelledby={heading}
        className="flex gap-1 rounded-lg bg-muted p-1"
      >
        {TIERS.map(({ tier, labelKey }) => (
          // biome-ignore lint/a11y/useSemanticElements: the group looks like one switch.
          <button
            key={tier}
            type="button"
            role="radio"
            aria-checked={chosen === tier}
            disabled={isDisabled}
            onClick={() => choose(tier)}
            className={cn(
              "min-h-11 flex-1 rounded-md font-medium transition-colors disabled:opacity-60",
              chosen === tier ? "bg-card shadow-xs" : "text-muted-foreground",
            )}
          >
            {t(labelKey)}
          </button>
        ))}
      </div>
      <p className="text-xs text-muted-foreground">{t("ai_chat.tier_hint")}</p>
      {balance !== null && <p className="tabular">{t("ai_chat.credits_balance", { balance })}</p>}
    </div>
  )
}

function VoiceSettingsSection() {
  const { t } = useTranslation()
  const { voiceId, speed, setVoiceId, setSpeed } = useVoiceSettingsStore()
  const label = t("ai_chat.voice_speed")
  return (
    <div className="border-t pt-4 text-sm">
      <h4 className="font-medium">{t("ai_chat.voice")}</h4>
      <ChatSettingSelect
        label={t("ai_chat.voice_voice")}
        value={voiceId}
        options={TTS_VOICES.map((voice) => ({ value: voice, label: voice }))}
        onChange={setVoiceId}
      />
      <Row>
        <span className="tabular shrink-0">
          {label} {speed.toFixed(2)}x
        </span>
        <input
          type="range"
          min={0.5}
          max={1.5}
          step={0.05}
          value={speed}
          aria-label={label}
          onChange={(event) => setSpeed(event.target.valueAsNumber)}
          className="h-11 w-36 min-w-0 accent-primary"
        />
      </Row>
    </div>
  )
}
