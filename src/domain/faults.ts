/** What is wrong with the fields of a form, in the order in which it is said. */
export type Faults<Field extends string = string> = Partial<Record<Field, string | false>>

export const firstFault = (faults: Faults) => Object.values(faults).find(Boolean) || undefined

/** Those of the lines of a form: what is wrong with the name in the first line is called "name 0". */
export const faultsInLines = <Line>(lines: readonly Line[], faultsIn: (line: Line) => Faults): Faults =>
  Object.fromEntries(
    lines.flatMap((line, place) =>
      Object.entries(faultsIn(line)).map(([field, fault]) => [`${field} ${place}`, fault]),
    ),
  )
