export function ExpertsPage() {
  return <h1 className="p-6 text-xl font-semibold">Experts</h1>
}
