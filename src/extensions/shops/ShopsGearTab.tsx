export function ShopsGearTab() {
  return <h1 className="p-6 text-xl font-semibold">Shops</h1>
}
