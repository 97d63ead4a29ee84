/*
 * Shows one shop in full, laid over the view it was opened from. The shop and the user's own
 * rating and note come in as props, and edits go out through `onChange`, so nothing is kept here.
 * The store supplies just the way back: which view to name on the button, and the action that
 * closes the profile.
 */
import { ArrowLeft, ExternalLink } from "lucide-react"
import { Button, Textarea, useHeadingFocus } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { ShopRecord } from "../model/shops"
import type { ShopsView } from "../model/views"
import { useShopsGearStore } from "../shopsStore"
import { ShopAvatar } from "../views/ShopCard"
import {
  ProfileSection,
  ShopCommunitySection,
  ShopInfoSection,
  ShopOffersSection,
  ShopProductsSection,
} from "./ShopSections"
import { StarRating } from "./StarRating"

/**
 * What the user alone has recorded about a shop, apart from the shop's public `rating`.
 */
export interface OwnShopNotes {
  /** 1 to 5; 0 means none. */
  rating: number
  note: string
}

/**
 * Keyed by `ShopsView`, so a new view needs a label here before the code compiles.
 */
const BACK_LABELS: Record<ShopsView, TextKey> = {
  shops: "shops.view_shops",
  gear: "shops.back_gear",
  wishlist: "shops.view_wishlist",
  compra: "shops.view_compra",
}

type ShopProfileProps = {
  shop: ShopRecord
  own: OwnShopNotes
  /**
   * Receives the complete notes, not just the field that changed.
   */
  onChange: (own: OwnShopNotes) => void
}

/**
 * The rating and the text field are controlled: they show `own`, so the parent must store what
 * `onChange` delivers and pass it back, or an edit will not appear. Each edit spreads `own` first,
 * which keeps the note when a star is pressed and the rating when text is typed.
 */
export function ShopProfile({ shop, own, onChange }: ShopProfileProps) {
  const { t } = useTranslation()
  const heading = useHeadingFocus()
  // Closing does not touch the active view, so the user lands where the profile was opened. The
  // opening view can be null by type, in which case the button falls back to the "shops" label.
  const { profileOpenedFrom, closeProfile } = useShopsGearStore()
  return (
    <article
      data-testid="shop-profile"
      className="absolute inset-0 space-y-6 overflow-y-auto bg-background p-4 fade-motion"
    >
      <Button variant="ghost" data-testid="profile-back" onClick={closeProfile} className="-ml-3">
        <ArrowLeft aria-hidden="true" />
        <span data-testid="profile-back-label">{t(BACK_LABELS[profileOpenedFrom ?? "shops"])}</span>
      </Button>
      <header data-testid="profile-header" className="flex items-center gap-3">
        <ShopAvatar shop={shop} className="size-12" />
        <div className="min-w-0">
          <h2
            {...heading}
            data-testid="profile-name"
            className="outline-none text-title font-semibold"
          >
            {shop.name}
          </h2>
          <p data-testid="profile-addr" className="text-sm text-muted-foreground">
            {shop.address}
          </p>
        </div>
      </header>
      <ShopInfoSection shop={shop} />
      <ShopOffersSection shop={shop} />
      <ShopProductsSection shop={shop} />
      <ProfileSection testId="profile-rating-section" title={t("shops.your_rating")}>
        <StarRating rating={own.rating} onRate={(rating) => onChange({ ...own, rating })} />
      </ProfileSection>
      <ProfileSection testId="profile-notes-section" title={t("shops.private_notes")}>
        <Textarea
          data-testid="profile-notes"
          aria-label={t("shops.private_notes")}
          placeholder={t("shops.notes_placeholder")}
          value={own.note}
          onChange={(event) => onChange({ ...own, note: event.target.value })}
        />
        <p className="text-xs text-muted-foreground">{t("shops.notes_private_hint")}</p>
      </ProfileSection>
      <ShopCommunitySection shop={shop} />
      <footer data-testid="profile-actions" className="flex flex-wrap gap-2">
        <Button asChild>
          <a
            href={shop.website}
            target="_blank"
            rel="noopener noreferrer"
            data-testid="profile-btn-web"
          >
            <ExternalLink aria-hidden="true" />
            {t("shops.view_on_web")}
          </a>
        </Button>
        {/* Its place is kept; there is no marketplace to open yet. */}
        <Button variant="outline" disabled data-testid="profile-btn-marketplace">
          {t("shops.marketplace")}
        </Button>
      </footer>
    </article>
  )
}
