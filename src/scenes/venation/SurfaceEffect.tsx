type SurfaceEffectProps = { effect?: string; collapsed?: boolean }
export function SurfaceEffect(_props: SurfaceEffectProps) {
  return null
}
