import {
  Box,
  Droplets,
  FlaskConical,
  Flower2,
  House,
  Leaf,
  type LucideIcon,
  type LucideProps,
  Map as PlanGlyph,
  Sprout,
  Sun,
  Tent,
  Warehouse,
} from "lucide-react"
import { type AreaIcon, isAreaIcon } from "@/places/database"

const GLYPHS: Record<AreaIcon, LucideIcon> = {
  tent: Tent,
  sprout: Sprout,
  leaf: Leaf,
  flower: Flower2,
  home: House,
  warehouse: Warehouse,
  box: Box,
  sun: Sun,
  droplets: Droplets,
  flask: FlaskConical,
}

export function AreaIconGlyph({ icon, ...rest }: LucideProps & { icon: AreaIcon | null }) {
  // Areas copied from another device may have an icon that this version doesn't know.
  const Glyph = isAreaIcon(icon) ? GLYPHS[icon] : PlanGlyph
  return <Glyph aria-hidden {...rest} />
}
