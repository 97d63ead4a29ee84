const ZEROS = ["٠", "۰", "०", "০", "๐"].map((zero) => zero.charCodeAt(0))

/** A typed number as `Number` reads it: keyboards also write "25,5", "٢٥٫٥" or "２５．５". */
export function plainNumber(text: string): string {
  // This turns the full-width signs.
  const plain = text.normalize("NFKC").replace(/[,٫]/, ".")
  return plain.replace(/\p{Nd}/gu, (digit) => {
    const code = digit.charCodeAt(0)
    const zero = ZEROS.find((start) => code >= start && code < start + 10)
    return zero === undefined ? digit : String(code - zero)
  })
}
