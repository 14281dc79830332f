/*
 * Runs a real fastify server over a throwaway folder and checks what PageFiles answers for paths,
 * encodings and cache headers. Requests go through server.inject, so no port is opened. The tests
 * share one PageFiles and its memory of loaded files, so a file that a test rewrites stays
 * rewritten for the tests after it.
 */
import fastify from 'fastify';
import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { PageFiles } from './page-files';

const server = fastify();
let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'page-'));
  const page = join(folder, 'browser');
  await mkdir(join(page, 'assets'), { recursive: true });
  // Lies beside the served folder, not in it, so that only a path which climbs out with ".." could
  // reach it.
  await writeFile(join(folder, 'secret.txt'), 'private words');
  await writeFile(join(page, 'index.html'), 'the page');
  await writeFile(join(page, 'main-I2WOBQHP.js'), 'script '.repeat(500));
  const files = new PageFiles(page);
  server.get('/*', (request, reply) => files.answer(request, reply));
});
afterAll(async () => {
  await server.close();
  await rm(folder, { recursive: true });
});

const get = (url: string, headers = {}) => server.inject({ url, headers });

// "/assets" is a folder and has no extension, so it gets index.html, while a missing ".js" gets
// 404. An empty text skips the comparison of the body.
it.each([
  ['/', 200, 'the page'],
  ['/demo/module/20', 200, 'the page'],
  ['/assets', 200, 'the page'],
  ['/missing-ABCDEFGH.js', 404, ''],
  ['/..%2fsecret.txt', 404, ''],
])('answers %s', async (url, status, text) => {
  const answer = await get(url);
  expect(answer.statusCode).toBe(status);
  if (text) expect(answer.body).toBe(text);
  expect(answer.body).not.toContain('private words');
});

it('sends what browsers can keep, and as little as they can read', async () => {
  const script = await get('/main-I2WOBQHP.js', { 'accept-encoding': 'gzip, br' });
  expect(script.headers['content-encoding']).toBe('br');
  expect(script.rawPayload.length).toBeLessThan(100);
  await writeFile(join(folder, 'browser/chunk-I2WOBQHP-1f8a02cd.js'), 'packed');
  // Must exist before the first request for the script: load looks for the ".br" file only when it
  // reads the script itself.
  await writeFile(join(folder, 'browser/chunk-I2WOBQHP-1f8a02cd.js.br'), 'by the build');
  const packed = await get('/chunk-I2WOBQHP-1f8a02cd.js', { 'accept-encoding': 'br' });
  expect(packed.body).toBe('by the build');
  for (const { headers } of [script, packed])
    expect(headers['cache-control']).toContain('max-age=31536000');

  const page = await get('/demo');
  expect(page.headers['cache-control']).toBe('no-cache');
  expect((await get('/demo', { 'if-none-match': page.headers.etag })).statusCode).toBe(304);
  await writeFile(join(folder, 'browser/index.html'), 'a newer page');
  expect((await get('/demo', { 'if-none-match': page.headers.etag })).body).toBe('a newer page');
});
