import { objectionTo } from './reset-password.page';

it.each([
  ['old-one', '12345', '1234', '密码长度不少于6位字符'],
  ['old-one', '123456', '123457', '两次输入密码不一致'],
  ['123456', '123456', '123456', '新密码与原密码不能相同'],
  ['old-one', '123456', '123456', null],
])('says of %s → %s, %s: %s', (oldPassword, password, confirm_password, objection) => {
  expect(objectionTo({ oldPassword, password, confirm_password })).toBe(objection);
});
