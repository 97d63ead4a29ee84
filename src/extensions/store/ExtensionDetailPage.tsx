export function ExtensionDetailPage() {
  return <h1 className="p-6 text-xl font-semibold">Extension</h1>
}
