export function LogicEnginePage() {
  return <h1 className="p-6 text-xl font-semibold">Logic</h1>
}
