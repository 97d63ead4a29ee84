/** "Nov", in the language of the app. */
export function shortMonthIn(language: string): (date: Date) => string {
  const short = new Intl.DateTimeFormat(language, { month: "short" })
  const long = new Intl.DateTimeFormat(language, { month: "long" })
  return (date) => {
    const name = short.format(date)
    // Bulgarian shortens a month to its number, which beside a day reads as anything but a month.
    return /^\d/.test(name) ? long.format(date).slice(0, 3) : name
  }
}
