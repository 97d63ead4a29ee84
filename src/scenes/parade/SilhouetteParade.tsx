/*
 * Decides whether the parade is mounted at all and loads its stage through a dynamic import. The
 * wish for less motion removes even the surrounding box, while the other conditions take out only
 * the stage inside it.
 */
import { useMediaQuery } from "@/core/platform"
import { cn } from "@/core/ui"
import { decoration, useMayDraw } from "@/scenes/decoration"
import type { ParadeStageProps } from "./ParadeStage"

const Stage = decoration<ParadeStageProps>(() =>
  import("./ParadeStage").then((module) => module.ParadeStage),
)

interface SilhouetteParadeProps extends ParadeStageProps {
  enabled?: boolean
  /** Follows the system's wish for less motion. */
  respectReducedMotion?: boolean
  className?: string
}

/** People, animals and odder things that pass by now and then. */
export function SilhouetteParade(props: SilhouetteParadeProps) {
  const { enabled = true, respectReducedMotion = true, className, ...stage } = props
  const isStill = useMediaQuery("(prefers-reduced-motion: reduce)") && respectReducedMotion
  const mayDraw = useMayDraw()
  if (isStill) return null
  // Unmounting the stage drops its engine, so the parade later resumes with nobody on it.
  return (
    <div data-testid="silhouette-parade" className={cn("size-full", className)}>
      {enabled && mayDraw && <Stage {...stage} />}
    </div>
  )
}
