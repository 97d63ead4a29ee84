import { Eye, EyeOff, Search, Wifi } from "lucide-react"
import { type FocusEvent, useState } from "react"
import { getPlatformKind } from "@/core/platform"
import { Button, cn, Input, Label, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { signalStrengthClass } from "../model/signalStrength"
import type { NetworkForm } from "./useNetworkForm"

const SIGNAL_LOOK = { strong: "text-leaf", mid: "text-warn", weak: "text-muted-foreground" }

export function NetworkList({ form, isScanning }: { form: NetworkForm; isScanning: boolean }) {
  const { t } = useTranslation()
  return (
    <div className="space-y-3">
      {isScanning ? (
        <p className="flex min-h-24 items-center justify-center gap-3 text-sm" role="status">
          <Spinner />
          {t("provisioning.wifi_step.scanning_env")}
        </p>
      ) : form.networks.length > 0 ? (
        <ul className="divide-y rounded-xl border">
          {form.networks.map(({ ssid, rssi }, index) => (
            // Two access points of one network share its name.
            // biome-ignore lint/suspicious/noArrayIndexKey: a list only ever replaced as a whole.
            <li key={`${ssid} ${index}`}>
              <button
                type="button"
                onClick={() => form.choose(ssid)}
                className="flex min-h-12 w-full items-center gap-3 px-card py-2 text-left text-sm font-medium hover:bg-accent"
              >
                <Wifi
                  aria-hidden="true"
                  className={cn("size-5 shrink-0", SIGNAL_LOOK[signalStrengthClass(rssi)])}
                />
                <span className="min-w-0 break-words">{ssid}</span>
              </button>
            </li>
          ))}
        </ul>
      ) : (
        <Button type="button" variant="secondary" className="h-12 w-full" onClick={form.scan}>
          <Search aria-hidden="true" />
          {t("provisioning.wifi_step.scan_button")}
        </Button>
      )}
      <Button type="button" variant="link" className="px-0" onClick={() => form.choose("")}>
        {t("provisioning.wifi_step.manual_entry_toggle")}
      </Button>
    </div>
  )
}

export function NetworkCredentials({ form }: { form: NetworkForm }) {
  const { t } = useTranslation()
  const [showPassword, setShowPassword] = useState(false)
  const Eyes = showPassword ? EyeOff : Eye
  return (
    <div className="space-y-4">
      {form.scanned ? (
        <div className="flex flex-wrap items-center justify-between gap-x-3">
          <span className="inline-flex min-w-0 items-center gap-2 rounded-full bg-accent px-3 py-1.5 text-sm font-semibold text-accent-foreground">
            <Wifi className="size-4 shrink-0" aria-hidden="true" />
            <span className="min-w-0 break-words">{form.ssid}</span>
          </span>
          <Button type="button" variant="link" className="px-0" onClick={form.showList}>
            {t("provisioning.wifi_step.choose_other")}
          </Button>
        </div>
      ) : (
        <div className="space-y-2">
          <Label htmlFor="provisioning-ssid">{t("provisioning.wifi_step.ssid_label")}</Label>
          <Input
            id="provisioning-ssid"
            value={form.ssid}
            onChange={(event) => form.setSsid(event.target.value)}
            onFocus={scrollToMiddle}
            placeholder={t("provisioning.wifi_step.ssid_example")}
            autoComplete="off"
            autoCorrect="off"
            autoCapitalize="none"
            spellCheck={false}
          />
          {form.networks.length > 0 && (
            <Button type="button" variant="link" className="px-0" onClick={form.showList}>
              {t("provisioning.wifi_step.back_to_scan")}
            </Button>
          )}
        </div>
      )}
      <div className="space-y-2">
        <Label htmlFor="provisioning-password">{t("provisioning.wifi_step.password_label")}</Label>
        <div className="relative">
          <Input
            id="provisioning-password"
            // A browser would fill in the account's password, and offer to keep this one in its place.
            // Elsewhere it stays one: a screen reader would say aloud what a text field hides.
            type={showPassword || getPlatformKind() === "web" ? "text" : "password"}
            value={form.password}
            onChange={(event) => form.setPassword(event.target.value)}
            onFocus={scrollToMiddle}
            placeholder="••••••••"
            autoComplete="off"
            autoCorrect="off"
            autoCapitalize="none"
            spellCheck={false}
            className={cn("pr-[44px]", !showPassword && "[-webkit-text-security:disc]")}
          />
          <button
            type="button"
            aria-label={t(`provisioning.wifi_step.${showPassword ? "hide" : "show"}_password`)}
            onClick={() => setShowPassword(!showPassword)}
            className="absolute inset-y-0 right-0 flex w-[44px] items-center justify-center text-muted-foreground"
          >
            <Eyes className="size-4" aria-hidden="true" />
          </button>
        </div>
      </div>
    </div>
  )
}

/** The on-screen keyboard needs a moment to take its half of the screen. */
function scrollToMiddle({ currentTarget }: FocusEvent<HTMLInputElement>) {
  setTimeout(() => currentTarget.scrollIntoView({ behavior: "smooth", block: "center" }), 250)
}
