import type { FastifyReply, FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.woff2': 'font/woff2',
};
/** "main-I2WOBQHP.js" of the build tool, "main-1f8a02cd.js" once packed: a change of the file changes its name. */
const HASHED = /-([A-Z0-9]{8}|[a-f0-9]{8})\.\w+$/;
const COMPRESSED_ALREADY = ['.ico', '.png', '.woff2'];

type Encoding = 'br' | 'gzip';

/** Quality 9 costs a moment once a file and is nearly as small as the slow best. */
const compress: Record<Encoding, (body: Buffer) => Promise<Buffer>> = {
  br: (body) =>
    promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: (body) => promisify(gzip)(body),
};

interface PageFile {
  name: string;
  changed: number;
  etag: string;
  plain: Buffer;
  compressed: Partial<Record<Encoding, Promise<Buffer>>>;
}

/** The built page. Each file is read and compressed once, until a build changes it. */
export class PageFiles {
  private readonly files = new Map<string, PageFile>();

  constructor(private readonly folder: string) {}

  /** Every path that is no file is one of the page's own: it gets index.html. */
  async answer(request: FastifyRequest, reply: FastifyReply): Promise<unknown> {
    const path = (request.params as { '*': string })['*'];
    const isPage = request.headers.accept?.includes('text/html') || !extname(path);
    const file = (await this.load(path)) ?? (isPage ? await this.load('index.html') : undefined);
    if (!file) return reply.callNotFound();

    const { name, etag, plain, compressed } = file;
    reply.type(TYPES[extname(name)] ?? 'application/octet-stream').headers({
      'cache-control': HASHED.test(name) ? 'public, max-age=31536000, immutable' : 'no-cache',
      etag,
      vary: 'accept-encoding',
    });
    if (request.headers['if-none-match'] === etag) return reply.code(304).send();

    const accepted = request.headers['accept-encoding'] ?? '';
    const encoding = (['br', 'gzip'] as const).find((each) => accepted.includes(each));
    if (!encoding || COMPRESSED_ALREADY.includes(extname(name))) return reply.send(plain);
    compressed[encoding] ??= compress[encoding](plain);
    return reply.header('content-encoding', encoding).send(await compressed[encoding]);
  }

  private async load(path: string): Promise<PageFile | undefined> {
    const name = join(this.folder, path);
    if (!name.startsWith(this.folder + sep)) return undefined;
    const found = await stat(name).catch(() => undefined);
    if (!found?.isFile()) return undefined;
    const known = this.files.get(name);
    if (known?.changed === found.mtimeMs) return known;
    const plain = await readFile(name);
    const etag = `"${createHash('sha1').update(plain).digest('base64url')}"`;
    // The build has done this for scripts, better than there is time for here.
    const packed = await readFile(`${name}.br`).catch(() => undefined);
    const compressed = packed ? { br: Promise.resolve(packed) } : {};
    const file = { name, changed: found.mtimeMs, etag, plain, compressed };
    this.files.set(name, file);
    return file;
  }
}
