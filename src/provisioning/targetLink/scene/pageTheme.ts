/** Marks the scene while the page around it is dark: its own styles can't see that everywhere. */
export function followPageTheme(container: HTMLElement, shell: HTMLElement): () => void {
  const follow = () => shell.classList.toggle("page-dark", container.closest(".dark") !== null)
  follow()
  const observer = new MutationObserver(follow)
  observer.observe(document.documentElement, { attributeFilter: ["class"] })
  return () => observer.disconnect()
}
