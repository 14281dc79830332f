import { inject } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import './hanging.interceptor';

it('lets a request overtake one for the same address that hangs', () => {
  const layer = olderLayer({});
  const interceptor = layer.run(() => inject('$txHangingInterceptor'));
  const clock = vi.spyOn(Date, 'now').mockReturnValue(0);
  const config = { method: 'GET', url: '/a', params: { b: 1 } };
  const ask = (values = {}) => interceptor.request({ ...config, ...values });
  const send = (values = {}) => ask(values).params;
  // Some browsers have six connections for all.
  expect(ask().timeout).toBe(120_000);
  expect(send(), 'asked at the same time').toEqual({ b: 1 });
  clock.mockReturnValue(10_000);
  const overtaking = { b: 1, repeat: 10_000 };
  for (const values of [{}, { method: 'PATCH' }]) {
    expect(send(values)).toEqual(overtaking);
    interceptor.response({ config: ask(values) } as never);
  }
  expect([send({ method: 'POST' }), send({ url: '/b' })]).toEqual([{ b: 1 }, { b: 1 }]);
  interceptor.response({ config } as never);
  expect(send(), 'after an answer').toEqual({ b: 1 });
  clock.mockRestore();
});
