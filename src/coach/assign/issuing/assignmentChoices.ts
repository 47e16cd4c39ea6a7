import type { TemplateRecord } from '@/records/templateTypes';

interface AssignmentChoices {
  /** The coach's own. */
  own: TemplateRecord[];
  system: TemplateRecord[];
  /** What this coach has issued to the athlete. */
  issued: TemplateRecord[];
}

/** Takes the templates that the athlete's diary shows to this coach. */
export function assignmentChoices(
  templates: readonly TemplateRecord[],
  coachId: string,
): AssignmentChoices {
  const free = templates.filter(template => !template.program);
  const library = free.filter(({ is_assigned, assigned_by_user_id: by }) => !is_assigned && !by);
  return {
    own: library.filter(({ is_own, is_system }) => is_own && !is_system),
    system: library.filter(({ is_system }) => is_system),
    issued: free.filter(
      ({ source_template_id: source, assigned_by_user_id: by }) => source && by === coachId,
    ),
  };
}
