export function HistoryPage() {
  return <h1 className="p-6 text-xl font-semibold">History</h1>
}
