import { Directive, inject } from '@app/kit';
import { SidebarLeftService } from '@app/shared/frame/drawers/sidebars';
import { Module } from '@app/shell/modules/modules.models';

const UNAVAILABLE =
  'The agenda module is currently unavailable. Please contact our support team or try again later.';

/** `tx-open-agenda-filter="20"`: a tap opens that agenda with its filter. */
@Directive({ selector: 'txOpenAgendaFilter', inputs: { moduleId: '@txOpenAgendaFilter' } })
export class OpenAgendaDirective {
  moduleId?: string;

  private readonly agenda = inject('$txAgendaService');
  private readonly element = inject('$element');
  private readonly errors = inject('$txUserErrorHandler');
  private readonly modules = inject(Module).cache;
  private readonly sidebar = inject(SidebarLeftService);

  $onInit(): void {
    this.element.on('click', () => this.open());
  }

  private open(): void {
    if (!this.moduleId) return;
    const module = this.modules.single(this.moduleId);
    if (!module) {
      void this.errors.show(UNAVAILABLE);
      return;
    }
    void this.sidebar.close();
    if (module.type !== 'agenda') {
      console.error("Module must be of type 'Agenda'");
      return;
    }
    this.agenda.openFilter(this.moduleId);
  }
}
