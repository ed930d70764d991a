/*
 * Shows the photos and the remark of a decision, both of which belong to the page around it. The
 * camera part works on local and group, while the remark is a two-way model that is written back
 * on each input event. An empty group hides the camera and blanks the text box.
 */
import { Component, input, model } from '@angular/core';
import { ImagesCameraComponent, type PhotoOwner } from '@shared/photos';
import { SheetSectionComponent } from '@shared/sheets';

/** The photos and the remark that go with a decision. */
@Component({
  selector: 'feedback-area',
  imports: [ImagesCameraComponent, SheetSectionComponent],
  styles: `
    textarea {
      display: block;
      width: calc(100% - 32px);
      margin: 16px 16px 0;
      padding: 10px;
      border: 1px solid var(--ion-item-border-color);
      border-radius: 8px;
      background: none;
      color: inherit;
      font: inherit;
      font-size: 16px;
      line-height: 1.5;
      resize: none;
    }

    images-camera + textarea {
      margin-top: 0;
    }

    textarea:disabled {
      background: var(--ion-background-color);
      color: var(--muted-color);
    }

    sheet-section {
      padding-bottom: 16px;
    }
  `,
  template: `
    <sheet-section heading="反馈区">
      @if (group()) {
        <images-camera [local]="local()" [group]="group()" />
      }
      <textarea
        #box
        rows="4"
        placeholder="请输入备注文字"
        aria-label="备注"
        [disabled]="locked()"
        [value]="group() ? remark() : ''"
        (input)="remark.set(box.value)"
      ></textarea>
    </sheet-section>
  `,
})
export class FeedbackAreaComponent {
  readonly local = input.required<PhotoOwner>();
  /** Empty where there is no feedback. */
  readonly group = input.required<string>();
  /**
   * With an empty group the box shows nothing, but the value itself is kept: a remark of 已修补 is
   * seen again as soon as there is a group.
   */
  readonly remark = model.required<string>();
  /** The remark can't be changed any more; photos can. */
  readonly locked = input(false);
}
