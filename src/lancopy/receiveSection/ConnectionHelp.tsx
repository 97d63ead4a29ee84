/*
 * Renders a collapsed list of reasons why a phone may not reach this computer, ending with
 * firewall advice. That advice depends on the endpoint: none gives a text for later, one that
 * firewallCommands can't turn into a rule gives just the port, and otherwise the allow and remove
 * commands appear.
 */
import { useTranslation } from "@/i18n"
import type { LanStartInfo } from "@/lancopy/desktopLink"
import { firewallCommands } from "./model/firewall"

/** For the phone that doesn't find this computer. Without endpoint, the server isn't open yet. */
export function ConnectionHelp({ endpoint }: { endpoint?: LanStartInfo }) {
  const { t } = useTranslation()
  // Undefined without an endpoint, null when the address isn't four numbers up to 255 or the
  // prefix is null or outside 8 to 30. The markup tests endpoint separately to tell these two
  // cases apart.
  const commands = endpoint && firewallCommands(endpoint)
  return (
    <details className="text-sm text-muted-foreground">
      <summary className="touch-target cursor-pointer py-1 font-medium text-foreground">
        {t("settings.lan_receive.help.title")}
      </summary>
      <ul className="mt-2 list-disc space-y-2 pl-5">
        <li>{t("settings.lan_receive.help.same_network")}</li>
        <li>{t("settings.lan_receive.help.isolation")}</li>
        <li>
          {t("settings.lan_receive.help.firewall")}
          {!endpoint && <p>{t("settings.lan_receive.help.firewall_later")}</p>}
          {endpoint && !commands && (
            <p>{t("settings.lan_receive.help.firewall_unknown", { port: endpoint.port })}</p>
          )}
          {commands && (
            <>
              <Command text={commands.allow} />
              {t("settings.lan_receive.help.firewall_remove")}
              <Command text={commands.remove} />
            </>
          )}
        </li>
      </ul>
    </details>
  )
}

/**
 * select-all lets one click mark the whole command for copying.
 */
function Command({ text }: { text: string }) {
  return (
    <code className="my-1 block rounded-md bg-muted px-3 py-2 text-xs break-words text-foreground select-all">
      {text}
    </code>
  )
}
