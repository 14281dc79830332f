import { Injectable } from '@angular/core';
import {
  native,
  type NativeDirectory,
  type NativeFile,
  type NativeFileSystem,
} from '../device/native';

const PERSISTENT = 1;

/** Files in the device's own, lasting file system. */
@Injectable({ providedIn: 'root' })
export class IoService {
  requestFileSystem(): Promise<NativeFileSystem> {
    return new Promise((resolve, reject) => {
      const { requestFileSystem } = native();
      if (requestFileSystem) requestFileSystem(PERSISTENT, 0, resolve, reject);
      else reject(new Error('This device has no file plugin.'));
    });
  }

  /** The file is made when it is missing. */
  getFile(directory: NativeDirectory, name: string): Promise<NativeFile> {
    return new Promise((resolve, reject) =>
      directory.getFile(name, { create: true }, resolve, reject),
    );
  }

  async requestFile(name: string): Promise<NativeFile> {
    const { root } = await this.requestFileSystem();
    return this.getFile(root, name);
  }

  /** The file that an address of the device's own stands for. */
  resolveFile(address: string): Promise<NativeFile> {
    return new Promise((resolve, reject) => {
      const { resolveLocalFileSystemURL } = native();
      if (resolveLocalFileSystemURL) resolveLocalFileSystemURL(address, resolve, reject);
      else reject(new Error('This device has no file plugin.'));
    });
  }

  async readFile(entry: NativeFile): Promise<string> {
    return new TextDecoder().decode(await this.readBytes(entry));
  }

  /** The plugin's files are none of the browser's: only its reader, in the place of the browser's, reads them. */
  readBytes(entry: NativeFile): Promise<ArrayBuffer> {
    return new Promise((resolve, reject) =>
      entry.file((file) => {
        const reader = new FileReader();
        reader.onload = () => resolve(reader.result as ArrayBuffer);
        reader.onerror = () => reject(reader.error);
        reader.readAsArrayBuffer(file);
      }, reject),
    );
  }

  /** The content becomes the file's whole content. */
  writeFile(entry: NativeFile, content: string | Blob): Promise<NativeFile> {
    return new Promise((resolve, reject) =>
      entry.createWriter((writer) => {
        const blob = new Blob([content]);
        writer.onerror = reject;
        // A longer text from before must not show behind the new one.
        writer.onwriteend = () => {
          writer.onwriteend = () => resolve(entry);
          writer.write(blob);
        };
        writer.truncate(0);
      }, reject),
    );
  }
}
