/*
 * Puts together the shops screen: a map, a switcher and the active view, stacked on phones and
 * side by side on wider windows. The tab holds the notes and passes the active view as children to
 * whichever layout fits. Map collapse and shop selection come from the shared store, while the
 * panel width belongs to the desktop layout.
 */
import { Map as MapIcon, MapPinOff } from "lucide-react"
import { type ReactNode, useState } from "react"
import { useBackButton, useMediaQuery } from "@/core/platform"
import { Button, InfoSheet } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ShopsMapPanel } from "./map/ShopsMapPanel"
import { SHOPS_PANEL_DEFAULT_WIDTH } from "./model/panelWidth"
import { ResizeHandle } from "./ResizeHandle"
import { type NotesOfShops, ShopsActiveView } from "./ShopsActiveView"
import { ShopsViewSwitcher } from "./ShopsViewSwitcher"
import { useShopsGearStore } from "./shopsStore"

/**
 * Each name completes two translation keys, such as shops.info.labels.example and
 * shops.info.example.
 */
const INFO_SECTIONS = ["what_it_is", "what_for", "how_to_use", "example", "more"] as const

export function ShopsGearTab() {
  const { t } = useTranslation()
  const isPhone = useMediaQuery("(max-width: 768px)")
  const { selectedShopId, closeProfile } = useShopsGearStore()
  useBackButton(selectedShopId !== null, closeProfile)
  // Gone when the screen is left, but not when a tablet is turned and gets the other layout.
  const [notes, setNotes] = useState<NotesOfShops>({})
  // The two layouts are different component types, so crossing 768 pixels remounts everything
  // inside them. State that must survive belongs in this component or the store.
  const Layout = isPhone ? PhoneLayout : DesktopLayout
  return (
    <div data-testid="shops-gear-tab" className="h-full">
      <h1 className="sr-only">{t("shops.title")}</h1>
      <Layout>
        <ShopsActiveView notes={notes} onNotes={setNotes} />
      </Layout>
    </div>
  )
}

function PhoneLayout({ children }: { children: ReactNode }) {
  const { t } = useTranslation()
  const { mapCollapsed, toggleMapCollapsed } = useShopsGearStore()
  // Names what a press will do, not the present state.
  const label = mapCollapsed
    ? t("shops.show_map", "Mostrar mapa")
    : t("shops.hide_map", "Ocultar mapa")
  const Icon = mapCollapsed ? MapIcon : MapPinOff
  return (
    <div className="flex h-full flex-col">
      <ShopsMapPanel isMobile />
      <Button
        variant="ghost"
        data-testid={mapCollapsed ? "show-map-btn" : "hide-map-btn"}
        aria-label={label}
        title={label}
        onClick={toggleMapCollapsed}
        className="w-full rounded-none border-b border-b-border"
      >
        <Icon aria-hidden="true" />
      </Button>
      <ShopsViewSwitcher trailing={<ShopsInfo />} />
      {children}
    </div>
  )
}

function DesktopLayout({ children }: { children: ReactNode }) {
  // Starts at the default again whenever this layout is mounted anew. The stylesheet limit only
  // affects display: in an 800 pixel row the panel shows at most 560, while this value stays.
  const [width, setWidth] = useState(SHOPS_PANEL_DEFAULT_WIDTH)
  return (
    <div className="flex h-full">
      <ShopsMapPanel isMobile={false} />
      <ResizeHandle width={width} onResize={setWidth} />
      {/* A narrow window leaves the map a part of it, whatever width was chosen. */}
      <div className="flex max-w-[calc(100%-240px)] shrink-0 flex-col" style={{ width }}>
        <ShopsViewSwitcher trailing={<ShopsInfo />} />
        {children}
      </div>
    </div>
  )
}

/**
 * Shared by both layouts as the switcher's trailing content.
 */
function ShopsInfo() {
  const { t } = useTranslation()
  return (
    <InfoSheet
      title={t("shops.title")}
      subtitle={t("shops.info.subtitle", "Qué es y cómo se usa")}
      ariaLabel={t("shops.info.aria", "Cómo funciona esta vista")}
      testId="shops-info"
      sections={INFO_SECTIONS.map((section) => ({
        label: t(`shops.info.labels.${section}`),
        content: t(`shops.info.${section}`),
      }))}
    />
  )
}
