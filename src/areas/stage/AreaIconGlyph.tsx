import {
  Box,
  Droplets,
  FlaskConical,
  Flower2,
  House,
  LandPlot,
  Leaf,
  type LucideIcon,
  type LucideProps,
  Sprout,
  Sun,
  Tent,
  Warehouse,
} from "lucide-react"
import type { AreaIcon } from "@/areas/database"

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
  const Glyph = icon ? GLYPHS[icon] : LandPlot
  return <Glyph aria-hidden {...rest} />
}
