/** Dates in words are Spanish in every language of the app. */
export const writtenDate = (date: Date, parts: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat("es", parts).format(date)
