/*
 * Draws the buttons above the map for the filter panel, the map style and the search field. All
 * values come from the parent through props, and presses report the next value back, so the
 * toolbar keeps no copy of its own. A single openTool value decides which overlay shows, which
 * rules out two at once. The search field is separate from it and can stay open beside a tool.
 */
import { Layers, type LucideIcon, Search, SlidersHorizontal } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { MAP_STYLES, type MapStyle } from "./mapStyles"

/** What lies over the map: one at a time. */
export type OpenTool = "filter" | "style" | null

type MapToolbarProps = {
  /**
   * The current style, which also names the style button.
   */
  style: MapStyle
  onStyle: (style: MapStyle) => void
  openTool: OpenTool
  onOpenTool: (tool: OpenTool) => void
  /** Null while the search field is closed. */
  search: string | null
  /**
   * An empty string opens the field; null closes it and drops the text.
   */
  onSearch: (text: string | null) => void
}

export function MapToolbar(props: MapToolbarProps) {
  const { style, openTool, onOpenTool, search, onSearch } = props
  const { t } = useTranslation()

  // Pressing the open tool closes it, and pressing the other replaces it: with filter open, style
  // gives style and filter gives null.
  const toggle = (tool: OpenTool) => onOpenTool(openTool === tool ? null : tool)
  return (
    <div
      data-testid="map-toolbar"
      className="relative z-10 flex h-8 shrink-0 items-center gap-2 px-2 text-white"
    >
      <ToolButton
        testId="map-filter-btn"
        label={t("shops.filters")}
        Icon={SlidersHorizontal}
        pressed={openTool === "filter"}
        onClick={() => toggle("filter")}
      />
      <div className="relative">
        <ToolButton
          testId="map-style-btn"
          label={t(`shops.map_style_${style}`)}
          Icon={Layers}
          pressed={openTool === "style"}
          onClick={() => toggle("style")}
        />
        {openTool === "style" && (
          <div
            data-testid="map-style-menu"
            className="absolute top-9 left-0 w-36 rounded-md border bg-popover p-1 text-popover-foreground shadow-lg"
          >
            {MAP_STYLES.map((one) => (
              <button
                key={one}
                type="button"
                data-testid={`map-style-${one}`}
                aria-pressed={one === style}
                onClick={() => {
                  props.onStyle(one)
                  // Choosing also closes the menu, which has no close button of its own.
                  onOpenTool(null)
                }}
                className={cn(
                  "block min-h-11 w-full rounded-sm px-3 text-left text-sm",
                  one === style ? "bg-accent text-accent-foreground" : "hover:bg-muted",
                )}
              >
                {t(`shops.map_style_${one}`)}
              </button>
            ))}
          </div>
        )}
      </div>
      <div className="ml-auto flex items-center gap-2">
        {search !== null && (
          <input
            type="search"
            data-testid="map-search-input"
            // biome-ignore lint/a11y/noAutofocus: the button that was pressed opens it for typing.
            autoFocus
            aria-label={t("shops.map_search_placeholder")}
            placeholder={t("shops.map_search_placeholder")}
            value={search}
            onChange={(event) => onSearch(event.target.value)}
            className="h-7 w-[180px] rounded-md bg-white px-2 text-sm text-black placeholder:text-neutral-600"
          />
        )}
        <ToolButton
          testId="map-search-btn"
          label={t("shops.map_search_placeholder")}
          Icon={Search}
          pressed={search !== null}
          onClick={() => {
            // Opening or closing the search also puts away the filter panel or style menu.
            onOpenTool(null)
            // A hidden text must not go on hiding markers.
            onSearch(search === null ? "" : null)
          }}
        />
      </div>
    </div>
  )
}

type ToolButtonProps = {
  testId: string
  label: string
  Icon: LucideIcon
  /**
   * Sets both the look and aria-pressed, so the state is not told by colour alone.
   */
  pressed: boolean
  onClick: () => void
}

/**
 * The icon is hidden from assistive technology, so the label has to serve as the button's name; it
 * is the tooltip too.
 */
function ToolButton({ testId, label, Icon, pressed, onClick }: ToolButtonProps) {
  return (
    <button
      type="button"
      data-testid={testId}
      aria-label={label}
      aria-pressed={pressed}
      title={label}
      onClick={onClick}
      className={cn(
        "flex size-8 items-center justify-center rounded-md hover:bg-white/15",
        pressed && "bg-white/20",
      )}
    >
      <Icon aria-hidden="true" className="size-4" />
    </button>
  )
}
