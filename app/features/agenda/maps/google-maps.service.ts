import { inject, Injectable } from '@app/kit';
import { ScriptDownloader } from '@app/shared/scripts/script-downloader.service';

declare module '@app/kit' {
  interface Services {
    mapsService: GoogleMapsService;
  }
}

/** The script of the maps' maker, which a deployment may name in its settings. */
@Injectable('mapsService')
export class GoogleMapsService {
  private readonly scripts = inject(ScriptDownloader);

  getMapUrl(url: string): string {
    return url.replace(/\/$/, '');
  }

  getApiKey(key: string): string {
    return `?key=${key}`;
  }

  /** For the first map of theirs that shows. */
  loadScript(): void {
    const { GOOGLE_MAP_URL: url, GOOGLE_API_KEY: key } = CONFIG;
    if (url && key) this.scripts.getScript(this.getMapUrl(url) + this.getApiKey(key));
  }
}
