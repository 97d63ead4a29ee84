export function AutomationPage() {
  return <h1 className="p-6 text-xl font-semibold">Automation</h1>
}
