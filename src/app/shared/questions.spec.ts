/*
 * Checks how `Questions` turns the way an alert was closed into an answer. Each case asks through
 * one of its methods, while a faked controller closes the alert at once with the role and values
 * of that case.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { Questions } from './questions';

type Ask = (questions: Questions) => Promise<unknown>;

/**
 * `deletes` gives the yes button the role "destructive", so that role means agreement here.
 */
const confirm: Ask = (questions) => questions.confirm({ yes: '删除', deletes: true });
const decide: Ask = (questions) => questions.decide({}, [{ text: '不保存', role: 'discard' }]);
const text: Ask = (questions) => questions.askForText({ placeholder: '名称' });
const one: Ask = (questions) => questions.askForOne('审批人', [{ label: '李工', value: 'lg' }]);

// Columns: title, question, role at closing, values at closing, expected answer.
it.each<[string, Ask, string, unknown, unknown]>([
  ['agreement', confirm, 'destructive', undefined, true],
  ['a question that is left as no', confirm, 'backdrop', undefined, false],
  ['the tapped answer', decide, 'discard', undefined, 'discard'],
  ['a decision that is left as none', decide, 'backdrop', undefined, undefined],
  ['an empty text as an answer', text, 'confirm', { name: '' }, ''],
  ['a cancelled text as none', text, 'cancel', { name: '四建' }, undefined],
  ['确定 without a tick as an answer', one, 'confirm', undefined, { value: undefined }],
  ['a cancelled tick as none', one, 'cancel', 'lg', undefined],
])('takes %s', async (_, ask, role, values, expected) => {
  // Values are passed on cancelling too, which proves that the role decides: "四建" with "cancel"
  // gives no answer.
  const create = async () => ({ present: async () => undefined, onDidDismiss: async () => ({ role, data: { values } }) });
  TestBed.configureTestingModule({ providers: [{ provide: AlertController, useValue: { create } }] });
  expect(await ask(TestBed.inject(Questions))).toEqual(expected);
});
