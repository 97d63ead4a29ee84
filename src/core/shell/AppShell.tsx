import { NavLink, Outlet } from "react-router"

export function AppShell() {
  return (
    <div className="isolate flex h-dvh flex-col">
      <nav className="flex gap-4 border-b p-3 text-sm">
        {["overview", "rooms", "devices", "organizer", "automation", "history", "settings"].map(
          (tab) => (
            <NavLink key={tab} to={`/${tab}`} className="capitalize aria-[current=page]:font-bold">
              {tab}
            </NavLink>
          ),
        )}
      </nav>
      <main className="min-h-0 flex-1 overflow-y-auto">
        <Outlet />
      </main>
    </div>
  )
}
