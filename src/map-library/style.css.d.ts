/**
 * Types the imported stylesheet as one string, its default export.
 */
declare const styles: string;
export default styles;
