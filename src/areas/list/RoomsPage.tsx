export function RoomsPage() {
  return <h1 className="p-6 text-xl font-semibold">Areas</h1>
}
