/** What the `description` of a main-control row holds, as JSON text. */
interface Note {
  /** The questions that were picked for the last photo. */
  sel?: string;
  remark?: string;
}

/** null for a description that is no JSON: it is somebody else's, and is left as it is. */
function readNote(description: string | undefined): Note | null {
  try {
    const note: unknown = JSON.parse(description || '{}');
    return note && typeof note === 'object' && !Array.isArray(note) ? note : {};
  } catch {
    return null;
  }
}

export function remarkIn(description: string | undefined): string {
  return String(readNote(description)?.remark ?? '');
}

/** The description with these entries in place of those that it had; all others stay. */
export function withNote(description: string | undefined, entries: Note): string | undefined {
  const note = readNote(description);
  return note ? JSON.stringify({ ...note, ...entries }) : description;
}
