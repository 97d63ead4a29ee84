/** Whether a notice is shown where this press came down. */
export function isOnNotice({ clientX: x, clientY: y }: { clientX: number; clientY: number }) {
  return [...document.querySelectorAll("[data-sonner-toast][data-visible=true]")].some((notice) => {
    const { left, right, top, bottom } = notice.getBoundingClientRect()
    return x >= left && x < right && y >= top && y < bottom
  })
}
