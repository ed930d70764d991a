let endLast: () => void = () => undefined;

/** Lets the user choose files with the device's own chooser; an empty list when the user chooses none. */
function pick(prepare: (input: HTMLInputElement) => void): Promise<File[]> {
  // A web view that doesn't tell of a cancelled choice learns of it at the next one.
  endLast();
  return new Promise((resolve) => {
    endLast = () => resolve([]);
    const input = document.createElement('input');
    input.type = 'file';
    prepare(input);
    input.addEventListener('change', () => resolve([...(input.files ?? [])]));
    input.addEventListener('cancel', endLast);
    input.click();
  });
}

export const MediaPicker = {
  pictures: (): Promise<File[]> =>
    pick((input) => {
      input.accept = 'image/*';
      input.multiple = true;
    }),

  /** A new video from the device's own recorder, which can't be given a time limit. */
  video: (): Promise<File[]> =>
    pick((input) => {
      input.accept = 'video/*';
      input.capture = 'environment';
    }),
};
