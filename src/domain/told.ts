/** A text in which what the server doesn't say leaves a gap: told`${name}(${place})`. */
export const told = (texts: TemplateStringsArray, ...said: unknown[]) =>
  String.raw({ raw: texts }, ...said.map((each) => each ?? ''))
