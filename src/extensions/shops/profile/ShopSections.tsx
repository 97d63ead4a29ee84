/*
 * Provides the blocks that make up a shop's profile: contact details, offers, products and the
 * community's figures. Most of them share one titled frame, which the profile also uses for its
 * rating and notes. They render what the shop record holds and keep no state; offers and products
 * disappear altogether when the shop has none.
 */
import { Clock, Globe, Info, type LucideIcon, Phone } from "lucide-react"
import type { ReactNode } from "react"
import { useTranslation, withDecimals } from "@/i18n"
import type { ShopProduct, ShopRecord } from "../model/shops"

/** How many growers the sample data says have bought in a shop. */
const SAMPLE_BUYERS = 47

type SectionProps = { shop: ShopRecord }
type ProfileSectionProps = {
  testId: string
  title: string
  /**
   * Decorative, and hidden from screen readers; the title carries the meaning.
   */
  Icon?: LucideIcon
  children: ReactNode
}

/**
 * The title is an `h3`, one level under the shop's name in the profile, so sections belong below
 * an `h2`.
 */
export function ProfileSection({ testId, title, Icon, children }: ProfileSectionProps) {
  return (
    <section data-testid={testId} className="space-y-2">
      <h3 className="flex items-center gap-2 text-sm font-semibold">
        {Icon && <Icon aria-hidden="true" className="size-4 text-muted-foreground" />}
        {title}
      </h3>
      {children}
    </section>
  )
}

export function ShopInfoSection({ shop }: SectionProps) {
  const { t } = useTranslation()
  // The text doubles as the React key, so the three values of a shop have to differ from one
  // another.
  const lines = [
    { Icon: Clock, text: shop.hours },
    { Icon: Phone, text: shop.phone },
    { Icon: Globe, text: shop.website },
  ]
  return (
    <ProfileSection testId="profile-info" title={t("shops.profile_information")} Icon={Info}>
      <ul className="space-y-1.5 text-sm">
        {lines.map(({ Icon, text }) => (
          <li key={text} className="flex items-center gap-3">
            <Icon aria-hidden="true" className="size-4 shrink-0 text-muted-foreground" />
            <span className="min-w-0 break-words">{text}</span>
          </li>
        ))}
      </ul>
    </ProfileSection>
  )
}

export function ShopOffersSection({ shop }: SectionProps) {
  const { t } = useTranslation()
  // Leaves out the heading too, so no empty section shows. The check comes after the hook, because
  // React needs the same hooks to run on each render.
  if (shop.offers.length === 0) return null
  return (
    <ProfileSection testId="profile-offers" title={t("shops.profile_active_offers")}>
      <ul className="space-y-2">
        {shop.offers.map((offer) => (
          <li
            key={offer.id}
            data-testid={`offer-${offer.id}`}
            className="flex items-center gap-3 rounded-xl border bg-card p-3 text-sm"
          >
            <span
              aria-hidden="true"
              className="flex size-9 shrink-0 items-center justify-center rounded-md bg-accent font-semibold text-accent-foreground"
            >
              %
            </span>
            <div className="min-w-0 flex-1">
              <p className="font-medium">{offer.title}</p>
              <p className="text-muted-foreground">{offer.description}</p>
            </div>
            <code className="rounded-md bg-secondary px-2 py-1 text-xs">{offer.code}</code>
          </li>
        ))}
      </ul>
    </ProfileSection>
  )
}

export function ShopProductsSection({ shop }: SectionProps) {
  const { t } = useTranslation()
  // Judged by the product list alone: a shop whose products are all out of stock still gets the
  // section.
  if (shop.products.length === 0) return null
  return (
    <ProfileSection testId="profile-products" title={t("shops.profile_products")}>
      <ul className="grid grid-cols-2 gap-2">
        {shop.products.map((product) => (
          <li
            key={product.id}
            data-testid={`product-${product.id}`}
            className="rounded-xl border bg-card p-3 text-sm"
          >
            <p className="font-medium">{product.name}</p>
            <p className="tabular">€{product.price}</p>
            <Stock product={product} />
          </li>
        ))}
      </ul>
    </ProfileSection>
  )
}

/**
 * Turns a product's stock status into a coloured line of text. The status decides the wording, and
 * the quantity is merely filled in: a product marked "low" with 20 pieces is still shown as low.
 */
function Stock({ product }: { product: ShopProduct }) {
  const { t } = useTranslation()
  const count = product.stock_qty
  // The object is built anew on each render and then indexed by the status, so a status added to
  // the type must get an entry here. Being out of stock takes no count.
  const [colour, text] = {
    in_stock: ["text-leaf", t("shops.in_stock_qty", { count })],
    low: ["text-warn", t("shops.low_stock_qty", { count })],
    out_of_stock: ["text-destructive", t("shops.out_of_stock")],
  }[product.stock_status]
  return (
    <p data-testid={`stock-${product.id}`} className={colour}>
      {text}
    </p>
  )
}

/**
 * Mixes two sources: the number of buyers is a fixed sample figure and the same for each shop,
 * while the rating is the shop's own. It does not include the stars the user gives in the profile.
 */
export function ShopCommunitySection({ shop }: SectionProps) {
  const { t } = useTranslation()
  return (
    <section data-testid="profile-community" className="space-y-1 text-sm">
      <p>
        {t("shops.growers_count", { count: SAMPLE_BUYERS })} {t("shops.bought_here")}
      </p>
      <p>
        {t("shops.community_rating")} {withDecimals(shop.rating, 1)}
      </p>
    </section>
  )
}
