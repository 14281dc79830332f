import * as Models from '@app/api/models';
import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import {
  PollGroup,
  SurveyModule,
  type PollGroupRecord,
  type SurveyModuleRecord,
} from './surveys.models';

export const PollGroupSearchKeys = ['title'] as const;

const { SurveyDisplayEnum } = Models.SurveyModule;

@Injectable()
export class PollGroupService {
  private readonly groups = inject(PollGroup).cache;
  private readonly settings = inject(SurveyModule).cache;

  getSurveyModuleForModule({ id }: Pick<Module, 'id'>): SurveyModuleRecord | undefined {
    return this.settings.single(id);
  }

  /** A live poll's questions follow a presenter: it is no survey. */
  isLivePoll(group: Pick<PollGroupRecord, 'livepollgroup'>): boolean {
    return !!group.livepollgroup;
  }

  isInSurveyModule(settings: SurveyModuleRecord, { id }: Pick<PollGroupRecord, 'id'>): boolean {
    const { All, Specific } = SurveyDisplayEnum;
    if (settings.survey_display === All) return true;
    return settings.survey_display === Specific && settings.pollgroups.includes(id);
  }

  /** The surveys of a module. */
  getPollGroupsForModule(module: Pick<Module, 'id' | 'type'>): readonly PollGroupRecord[] {
    const settings = this.getSurveyModuleForModule(module);
    if (module.type !== Models.Module.TypeEnum.Survey || !settings) return [];
    return this.groups.query(
      (group) => !this.isLivePoll(group) && this.isInSurveyModule(settings, group),
    );
  }
}
