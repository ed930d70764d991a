/*
 * Checks that `errorText` keeps the useful parts of a failure and drops its secrets.
 */
import { HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { errorText } from './error-text';

it('says what went wrong, but nothing that would let a reader sign in', () => {
  const failure = new HttpErrorResponse({
    status: 500,
    url: '/api/v2/plans',
    headers: new HttpHeaders({ Authorization: 'Bearer s3cret' }),
  });
  const request = { headers: { Authorization: 's3cret' }, body: 's3cret', oldPassword: 's3cret', access_token: 's3cret' };
  // Bare text never reaches the filter by field name, and `note` is no secret name: in both only
  // the Bearer pattern removes the token.
  const texts = [failure, Object.assign(new Error('Broken'), { request }), { note: 'sent with Bearer s3cret' }, 'Bearer s3cret'].map(
    errorText,
  );
  expect(texts.join()).not.toContain('s3cret');
  expect(texts[0]).toContain('/api/v2/plans');
  expect(texts[1]).toContain('Broken');
});

it('tells why a file could not be sent', () => {
  // JSON would leave out the message of the nested Error.
  const failure = { tips: '上传文件', file: { name: 'crack.jpg' }, error: new Error('无法连接服务器') };
  expect(errorText(failure)).toContain('无法连接服务器');
});
