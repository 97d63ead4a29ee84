type MyAppsSidebarSectionProps = { onNavigate: (slug: string) => void; expanded: boolean }

// No extension can be active yet, and without one the section isn't there.
export function MyAppsSidebarSection(_props: MyAppsSidebarSectionProps) {
  return null
}
