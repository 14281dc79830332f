import { afterFirstScreen } from '@app/data/loading/first-screen';
import { topLayerChanged } from '@app/shared/dialogs/top-layer';

/**
 * A panel that slides in over the page. The browser's dialog keeps the focus inside, gives it back
 * afterwards and closes on Escape. While the panel is not in the page its calls do nothing.
 */
export class Drawer {
  /** Whether its content has to be there: the first screen comes before a panel that nobody has opened. */
  isNeeded = false;
  private dialog?: HTMLDialogElement;

  constructor() {
    void afterFirstScreen().then(() => (this.isNeeded = true));
  }

  open(): Promise<void> {
    this.isNeeded = true;
    if (this.dialog && !this.dialog.open) {
      this.dialog.showModal();
      topLayerChanged();
    }
    return Promise.resolve();
  }

  close(): Promise<void> {
    this.dialog?.close();
    return Promise.resolve();
  }

  toggle(): Promise<void> {
    return this.dialog?.open ? this.close() : this.open();
  }

  /** Takes an element of the page as its panel; the answer lets it go. */
  use(dialog: HTMLDialogElement): () => void {
    this.dialog = dialog;
    dialog.addEventListener('close', topLayerChanged);
    return () => {
      if (this.dialog === dialog) this.dialog = undefined;
    };
  }
}
