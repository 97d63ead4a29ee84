export function DeviceInventoryPage() {
  return <h1 className="p-6 text-xl font-semibold">Devices</h1>
}
