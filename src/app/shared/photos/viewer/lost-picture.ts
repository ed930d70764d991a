/** Stands for a picture that can't be shown, so that the others can be seen. */
export const LOST_PICTURE =
  `data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='400' height='300' fill='none' stroke='gray' stroke-width='4'>` +
  `<path d='M2 2h396v296H2zM160 110l80 80M240 110l-80 80'/></svg>`;
