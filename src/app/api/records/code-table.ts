/** The words that people read for each code. A code that the table lacks has none. */
export type Labels = Readonly<Record<string | number, string | undefined>>;

/** A code as servers and forms hand it over: the number itself or its digits. */
export type Code = number | string;
