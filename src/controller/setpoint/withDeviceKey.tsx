import type { ComponentType } from "react"

/** Rebuilds the component for every device, so that no local state leaks to the next one. */
export function withDeviceKey<P extends { deviceId: string }>(
  Component: ComponentType<P>,
): ComponentType<P> {
  const Keyed = (props: P) => <Component key={props.deviceId} {...props} />
  Keyed.displayName = `withDeviceKey(${Component.displayName ?? Component.name})`
  return Keyed
}
