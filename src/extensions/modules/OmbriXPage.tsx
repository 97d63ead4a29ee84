export function OmbriXPage() {
  return <h1 className="p-6 text-xl font-semibold">OmbriX</h1>
}
