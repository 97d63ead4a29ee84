import { Monitor, Moon, Sun } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ThemeMode } from "./model/choices"
import { usePreferencesStore } from "./store"

const THEME_CYCLE: readonly ThemeMode[] = ["light", "dark", "auto"]
const ICONS = { light: Sun, dark: Moon, auto: Monitor }

export function ThemeSwitchButton() {
  const { t } = useTranslation()
  const mode = usePreferencesStore((state) => state.theme)
  const setTheme = usePreferencesStore((state) => state.setTheme)
  const isReady = usePreferencesStore(
    (state) => state.preferencesLoadStatus === "ready" && state.preferencesSaveStatus !== "saving",
  )
  const next = THEME_CYCLE[(THEME_CYCLE.indexOf(mode) + 1) % THEME_CYCLE.length] ?? "auto"
  const Icon = ICONS[mode]

  return (
    <Button
      variant="ghost"
      size="icon"
      className="rounded-full"
      data-testid="theme-switch-compact"
      data-theme-mode={mode}
      title={t(`settings.theme_${mode}`, mode)}
      aria-label={t("settings.theme_switch_aria", "Cambiar tema")}
      disabled={!isReady}
      onClick={() => void setTheme(next)}
    >
      <Icon aria-hidden className="size-5" />
    </Button>
  )
}
