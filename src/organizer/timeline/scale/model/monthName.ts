const names = new Map<string, string>()

/** "Nov", in the language of the app. Each name is made once: formatters are slow to make. */
export function shortMonthIn(language: string): (date: Date) => string {
  return (date) => {
    const key = `${language} ${date.getMonth()}`
    const name = names.get(key) ?? shortMonth(date, language)
    names.set(key, name)
    return name
  }
}

function shortMonth(date: Date, language: string): string {
  const written = (month: "short" | "long") =>
    new Intl.DateTimeFormat(language, { month }).format(date)
  const name = written("short")
  // Bulgarian shortens a month to its number, which beside a day reads as anything but a month.
  return /^\d/.test(name) ? written("long").slice(0, 3) : name
}
