import { randomUUID } from 'node:crypto';
import { notFound } from '../refusal';

interface Upload {
  type: string;
  bytes: Buffer;
}

/** The picture store: first every file lies below "temp/", what a record shows is kept for good. */
export class Uploads {
  private readonly files = new Map<string, Upload>();

  /** Takes a form as browsers send it: fields first, among them the file's `key`, then the file. */
  async receive(type: string, body: Buffer): Promise<void> {
    const form = await new Response(new Uint8Array(body), {
      headers: { 'content-type': type },
    }).formData();
    const file = form.get('file') as File;
    const bytes = Buffer.from(await file.arrayBuffer());
    this.files.set(plain(String(form.get('key'))), { type: file.type, bytes });
  }

  get(path: string): Upload {
    const upload = this.files.get(path);
    if (!upload) throw notFound();
    return upload;
  }

  /** The path under which the file stays. Two people may both upload an "image.jpg". */
  keep(path: string): string {
    const name = `images/${randomUUID()}`;
    this.files.set(name, this.get(plain(path)));
    return name;
  }
}

/** Keys come as they stand in addresses: "my%20photo.png". */
function plain(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}
