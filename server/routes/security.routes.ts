/*
 * Signs users in with encrypted credentials and hands out a token, then serves the signed-in
 * user's profile and password change. Wrong credentials get a 400 with one common message.
 */
import type { FastifyInstance } from 'fastify';
import type { User } from '../data/people';
import type { StationContext } from '../station-context';

/** Sign-in, the signed-in user and their password. */
export function securityRoutes(server: FastifyInstance, { data, keys, currentUser }: StationContext): void {
  server.post('/token', { config: { open: true } }, (request, reply) => {
    const { username, password } = request.body as Record<string, string>;
    // Text that cannot be decrypted becomes null, so it ends in the same 400 as a wrong password
    // instead of an exception.
    const user = data.users.rows.find((one) => one.userName === decrypted(username) && one.password === decrypted(password));
    if (!user) return reply.code(400).send({ message: '用户名或密码错误' });
    return { access_token: keys.makeToken(user.id), token_type: 'bearer' };
  });

  server.get('/users/profile', (request) => withoutPassword(currentUser(request)));

  server.patch('/users/resetPassword', (request, reply) => {
    const { emailAddressOrMobileNo, oldPassword, newPassword } = request.body as Record<string, string>;
    const user = data.users.rows.find((one) => [one.userName, one.mobileNo, one.emailAddress].includes(emailAddressOrMobileNo));
    // The account named must be that of the signed-in user. If none is found, the comparison of
    // ids already fails, so the password of an undefined user is never read.
    if (user?.id !== currentUser(request).id || user.password !== oldPassword) return reply.code(400).send({ message: '原密码错误' });
    data.users.save({ id: user.id, password: newPassword });
    return { id: user.id };
  });

  function decrypted(text: string): string | null {
    try {
      return keys.decrypt(text);
    } catch {
      return null;
    }
  }
}

/**
 * The rest pattern makes a new object, so the stored user keeps its password.
 */
function withoutPassword({ password: _, ...profile }: User): Omit<User, 'password'> {
  return profile;
}
