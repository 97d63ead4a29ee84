export function ExtensionsPage() {
  return <h1 className="p-6 text-xl font-semibold">Extensions</h1>
}
