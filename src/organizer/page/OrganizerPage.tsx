export function OrganizerPage() {
  return <h1 className="p-6 text-xl font-semibold">Organizer</h1>
}
