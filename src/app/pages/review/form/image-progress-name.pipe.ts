/*
 * Turns an image progress code into its label in templates by calling projectCodeLabel() with the
 * ImageProgress dictionary; the code may be unknown.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { DictionaryType } from '@api/records/dictionary.record';
import { projectCodeLabel } from '@shared/projects/project-codes';

/** The words for a code of 形象进度. */
@Pipe({ name: 'imageProgressName' })
export class ImageProgressNamePipe implements PipeTransform {
  transform(code: unknown): string | undefined {
    return projectCodeLabel(code, DictionaryType.ImageProgress);
  }
}
