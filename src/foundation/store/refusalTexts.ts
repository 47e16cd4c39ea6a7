/** Texts for the user by the server's message, which must match exactly. */
export const REFUSALS = new Map(
  Object.entries({
    'Not authenticated': 'Войдите в аккаунт ещё раз.',
    'Template not found': 'Этого набора больше нет.',
    'You already have access to this profile':
      'У вас уже есть доступ к этому дневнику. Код не нужен.',
    'This athlete profile is already claimed':
      'Спортсмен уже подключился к этому дневнику. Приглашение не нужно.',
    "Cannot remove the athlete's access to their own profile":
      'Спортсмена нельзя отключить от его собственного дневника.',
    'Cannot remove the last owner of a profile':
      'Это единственный владелец дневника, его доступ убрать нельзя.',
    'Cannot remove your own access': 'Свой доступ убрать нельзя.',
    'Cannot leave your own profile': 'От своего дневника отключиться нельзя.',
    'You are the last owner of this profile and cannot leave it':
      'Вы единственный владелец этого дневника, отключиться нельзя: тогда он останется без владельца. Его можно убрать в архив.',
    'Cannot archive your own profile': 'Свой дневник в архив не убирается.',
    'Only the profile owner can change the week goal':
      'Цель недели меняет только владелец дневника.',
    'Only the author can archive a custom exercise':
      'Убрать упражнение в архив может только его автор.',
    'Service accounts cannot redeem invites': 'Этот аккаунт не может подключаться по коду.',
  }),
);
