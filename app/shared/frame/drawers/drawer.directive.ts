import type { Transition } from '@uirouter/angularjs';
import { Directive, inject, lifetime } from '@app/kit';
import type { Drawer } from './drawer';

/** `<dialog tx-drawer="$ctrl.drawer">`: closes on a tap beside it and on each way to another screen. */
@Directive({ selector: 'txDrawer', inputs: { drawer: '<txDrawer' } })
export class DrawerDirective {
  drawer!: Drawer;
  private readonly dialog = inject('$element')[0] as HTMLDialogElement;
  private readonly life = lifetime();
  private readonly transitions = inject('$transitions');

  $onInit(): void {
    const close = () => void this.drawer.close();
    this.life.onEnd(this.drawer.use(this.dialog));
    // At once: a drawer that opens while the next screen is on its way stays.
    const leave = (transition: Transition) => {
      if (transition.entering().length > 0 && !transition.redirectedFrom()) close();
    };
    this.life.onEnd(this.transitions.onCreate({}, leave) as () => void);
    // The dialog itself is hit only beside its content, which fills it.
    this.dialog.addEventListener('click', ({ target }) => target === this.dialog && close());
  }
}
