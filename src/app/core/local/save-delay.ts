/** Milliseconds between the last change of a table that saves later and its save. */
export const SAVE_DELAY = 1000;
