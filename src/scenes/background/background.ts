type TabBackgroundProps = { tab: string; cosmic?: boolean; enabled?: boolean }

// No scene is drawn yet: the screens stand on the plain background.
export function TabBackground(_props: TabBackgroundProps) {
  return null
}

/** What a preview tool wants instead of the shell's own decision; nothing asks in this build. */
export function getTabBackgroundOverride(): boolean | undefined {
  return undefined
}

type SurfaceEffectProps = {
  effect?: string
  mode?: "static" | "random" | "cycle"
  intervalMs?: number
  collapsed?: boolean
}

// An effect that isn't registered renders nothing, and none is registered yet.
export function SurfaceEffect(_props: SurfaceEffectProps) {
  return null
}
