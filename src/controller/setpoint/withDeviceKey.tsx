import { type ComponentType, memo, type NamedExoticComponent } from "react"

/** Rebuilds the component for every device, so that no local state leaks to the next one. */
export function withDeviceKey<P extends { deviceId: string }>(
  Component: ComponentType<P>,
): NamedExoticComponent<P> {
  const Keyed = (props: P) => <Component key={props.deviceId} {...props} />
  Keyed.displayName = `withDeviceKey(${Component.displayName ?? Component.name})`
  return memo(Keyed) as unknown as NamedExoticComponent<P>
}
