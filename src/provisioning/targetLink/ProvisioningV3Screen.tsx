/**
 * Shows a static heading and takes no props or state.
 */
export function ProvisioningV3Screen() {
  return <h1 className="p-6 text-xl font-semibold">Add a controller</h1>
}
