import type { TemplateItem } from '@/records/templateTypes';

type Reps = number | [number, number] | { bySet: number[] };

/** `kg` is one weight or a range; lines done with the body's own weight have none. */
function line(
  slug: string,
  reps: Reps,
  kg?: number | [number, number] | null,
  note?: string,
): TemplateItem {
  const range = (value: number | [number, number]): [number, number] =>
    typeof value === 'number' ? [value, value] : value;
  return {
    slug,
    intensity: null,
    ...(typeof reps === 'object' && 'bySet' in reps
      ? { reps_by_set: reps.bySet }
      : { reps: range(reps) }),
    ...(kg != null && { weight_kg: range(kg) }),
    ...(note && { note }),
  };
}

interface ProgramDay {
  focus: string;
  /** Each block is a superset. */
  blocks: TemplateItem[][];
  last?: TemplateItem;
}

export const PROGRAM_WARM_UP: TemplateItem = {
  slug: 'stationary_bike',
  intensity: null,
  sets: 1,
  duration_s: 180,
  note: 'У тренера: air bike + упражнения на растяжку',
};

const EACH_ARM = 'Каждой рукой';
const EACH_LEG = 'Каждой ногой';
const IN_TURN = 'Руки попеременно';

/** Blocks pair muscles that don't disturb one another; the heavy lifts come first. */
export const PROGRAM_DAYS: readonly ProgramDay[] = [
  {
    focus: 'ноги, плечи, спина, пресс',
    blocks: [
      [
        line('back_squat', { bySet: [12, 10, 8] }, [40, 60]),
        line('lat_pulldown', { bySet: [12, 12, 10] }, [40, 50], 'Широкий хват'),
      ],
      [
        line('leg_press', 12, [80, 120], 'Стопы на ширине плеч'),
        line('hanging_leg_raise', [10, 12], null, 'Без раскачки'),
      ],
      [
        line('lying_leg_curl', 12, [25, 35], 'Валик чуть выше пяток'),
        line('dumbbell_shoulder_press', 10, [12, 16], 'Спинка скамьи почти вертикально'),
      ],
      [line('seated_cable_row', 12, [35, 45], 'Узкая рукоять'), line('lateral_raise', 15, [5, 7])],
      [
        line('standing_calf_raise', 15, [40, 60], 'Пауза внизу'),
        line('cable_crunch', 15, [25, 35], 'Канат у висков'),
      ],
    ],
  },
  {
    focus: 'грудь, спина, плечи, руки',
    blocks: [
      [
        line('barbell_bench_press', { bySet: [12, 10, 8] }, [40, 60]),
        line('barbell_row', 10, [40, 50], 'Хват сверху'),
      ],
      [
        line('incline_dumbbell_press', 10, [16, 22], 'Спинка скамьи 30°'),
        line('close_grip_lat_pulldown', 12, [40, 50], 'Параллельная рукоять'),
      ],
      [
        line('machine_shoulder_press', 12, [25, 35], 'Сиденье: рукояти на уровне плеч'),
        line('rear_delt_fly', 15, [4, 6]),
      ],
      [
        line('dumbbell_curl', 12, [8, 12], IN_TURN),
        line('rope_pushdown', 12, [20, 30], 'Внизу развести концы каната'),
      ],
      [
        line('hammer_curl', [10, 12], [10, 12]),
        line('overhead_cable_extension', 12, [15, 25], 'Канат, спиной к блоку'),
      ],
    ],
  },
  {
    focus: 'ноги, ягодицы, плечи',
    blocks: [
      [
        line('romanian_deadlift', { bySet: [12, 10, 10] }, [40, 60], 'Гриф вдоль ног'),
        line('arnold_press', 10, [10, 14]),
      ],
      [
        line('hip_thrust', 12, [50, 80], 'Мягкая накладка на гриф'),
        line('lateral_raise', [12, 15], [5, 8]),
      ],
      [line('walking_lunge', 12, [8, 12], EACH_LEG), line('front_raise', 12, [5, 7], IN_TURN)],
      [
        line('leg_extension', 15, [30, 45], 'Спинка: колени на оси тренажёра'),
        line('reverse_pec_deck', 15, [20, 30], 'Сиденье: рукояти на уровне плеч'),
      ],
      [
        line('hip_abduction_machine', [15, 20], [35, 50], 'Корпус чуть вперёд'),
        line('seated_calf_raise', 15, [25, 40], 'Пауза внизу'),
      ],
    ],
  },
  {
    focus: 'спина, грудь, бицепс, пресс',
    blocks: [
      [
        line('pull_up', [6, 10], null, 'Если тяжело — в гравитроне'),
        line('dumbbell_bench_press', 10, [18, 24]),
        line('lying_leg_raise', 15),
      ],
      [
        line('seated_cable_row', 12, [40, 50], 'Широкая рукоять'),
        line('pec_deck', 12, [30, 40], 'Сиденье: локти на уровне груди'),
        line('cable_crunch', 15, [25, 35], 'Канат у висков'),
      ],
      [
        line('dumbbell_row', 10, [18, 24], EACH_ARM),
        line('push_up', [12, 15]),
        line('ez_bar_curl', 12, [20, 25]),
      ],
    ],
    last: { ...line('incline_dumbbell_curl', 12, [7, 10], 'Спинка скамьи 45°'), sets: 4 },
  },
  {
    focus: 'ноги, плечи, пресс',
    blocks: [
      [
        line('smith_squat', { bySet: [12, 12, 10] }, [40, 60], 'Стопы чуть впереди грифа'),
        line('dumbbell_shoulder_press', 10, [12, 16], 'Спинка скамьи почти вертикально'),
        line('crunch', 20),
      ],
      [
        line('bulgarian_split_squat', 10, [8, 12], EACH_LEG),
        line('cable_lateral_raise', 12, [5, 7.5], EACH_ARM),
      ],
      [
        line('seated_leg_curl', 12, [30, 40], 'Валик чуть выше пяток'),
        line('machine_lateral_raise', 12, [15, 25], 'У тренера: махи сидя, упор в предплечья'),
        line('russian_twist', 20, null, 'Повороты в обе стороны'),
      ],
      [
        line('hip_adduction_machine', 15, [35, 50]),
        line('face_pull', 15, [15, 25], 'Блок на уровне лица'),
        line('captains_chair_leg_raise', [12, 15]),
      ],
    ],
  },
  {
    focus: 'грудь, спина, руки',
    blocks: [
      [
        line('incline_barbell_bench_press', { bySet: [12, 10, 8] }, [35, 50], 'Спинка скамьи 30°'),
        line('t_bar_row', 10, [25, 40], 'У тренера: с упором грудью'),
      ],
      [
        line('chest_dip', [8, 12], null, 'Корпус чуть вперёд'),
        line('lat_pulldown', 12, [40, 55], 'Хват чуть шире плеч'),
      ],
      [
        line('cable_crossover', [12, 15], [10, 15], 'Блоки вверху'),
        line('straight_arm_pulldown', [12, 15], [20, 30], 'Прямая рукоять'),
      ],
      [
        line('barbell_curl', 10, [20, 30]),
        line('skull_crusher', 10, [20, 25], 'Гриф опускать ко лбу'),
      ],
      [
        line('concentration_curl', 12, [7, 10], EACH_ARM),
        line('dumbbell_kickback', 12, [5, 7], EACH_ARM),
      ],
    ],
  },
  {
    focus: 'ноги, спина, руки',
    blocks: [
      [
        line('back_squat', { bySet: [12, 10, 8] }, [45, 65]),
        line('machine_row', 12, [35, 45], 'Сиденье: рукояти на уровне груди'),
        line('dumbbell_curl', 12, [8, 12], IN_TURN),
      ],
      [
        line('dumbbell_romanian_deadlift', 12, [16, 22]),
        line('reverse_grip_lat_pulldown', 12, [35, 45], 'Хват на ширине плеч'),
        line('triceps_pushdown', 12, [20, 30], 'V-образная рукоять'),
      ],
      [
        line('step_up', 10, [8, 12], EACH_LEG),
        line('chest_supported_dumbbell_row', 12, [12, 16], 'Спинка скамьи 30°'),
        line('hammer_curl', 12, [8, 12], IN_TURN),
      ],
      [
        line('standing_calf_raise', 15, [45, 65], 'Пауза внизу'),
        line('overhead_dumbbell_extension', 12, [12, 16], 'Одна гантель двумя руками'),
      ],
    ],
  },
  {
    focus: 'грудь, спина, руки',
    blocks: [
      [
        line('dumbbell_bench_press', { bySet: [12, 10, 8] }, [20, 26]),
        line('barbell_row', 10, [40, 55], 'Хват снизу'),
      ],
      [
        line('smith_incline_press', 10, [30, 45], 'Спинка скамьи 30°'),
        line('chin_up', [6, 10], null, 'Если тяжело — в гравитроне'),
      ],
      [
        line('incline_dumbbell_fly', 12, [8, 12], 'Спинка скамьи 30°'),
        line('seated_cable_row', 12, [40, 50], 'Прямая рукоять, широкий хват'),
      ],
      [
        line('cable_curl', 12, [20, 30], 'Прямая рукоять'),
        line('rope_pushdown', 12, [20, 30], 'Внизу развести концы каната'),
        line('wrist_curl', 15, [15, 20], 'Предплечья на скамье'),
      ],
      [
        line('preacher_curl', 10, [15, 25], 'Подмышки у края подушки'),
        line('bench_dip', [12, 15], null, 'С прямыми ногами тяжелее'),
      ],
    ],
  },
  {
    focus: 'ноги, плечи',
    blocks: [
      [
        line('hack_squat', { bySet: [12, 10, 8] }, [40, 70], 'Стопы на середине платформы'),
        line('seated_barbell_press', 10, [25, 35], 'Спинка скамьи почти вертикально'),
      ],
      [
        line('sumo_deadlift', [8, 10], [60, 80], 'Носки и колени в стороны'),
        line('lateral_raise', 12, [6, 8]),
      ],
      [
        line('reverse_lunge', 10, [8, 12], EACH_LEG),
        line('arnold_press', 10, [10, 14]),
        line('lying_leg_curl', 12, [25, 35], 'Валик чуть выше пяток'),
      ],
      [
        line('leg_extension', 15, [30, 45], 'Спинка: колени на оси тренажёра'),
        line('rear_delt_fly', 15, [4, 6]),
        line('cable_kickback', 12, [10, 15], EACH_LEG),
      ],
    ],
    last: { ...line('seated_calf_raise', [15, 20], [25, 40], 'Пауза внизу'), sets: 3 },
  },
  {
    focus: 'грудь, спина, руки',
    blocks: [
      [line('barbell_bench_press', { bySet: [10, 8, 6] }, [50, 65]), line('pull_up', [6, 10])],
      [
        line('machine_chest_press', 12, [35, 50], 'Сиденье: рукояти на уровне груди'),
        line('machine_row', 12, [40, 50], 'У тренера: рычажная тяга, каждой рукой'),
      ],
      [
        line('low_cable_fly', [12, 15], [7.5, 12.5], 'Блоки внизу'),
        line('straight_arm_pulldown', 12, [20, 30], 'Канат'),
      ],
      [
        line('close_grip_bench_press', 10, [30, 45], 'Хват на ширине плеч'),
        line('ez_bar_curl', 10, [20, 30]),
      ],
      [
        line('overhead_cable_extension', 12, [15, 25], 'Канат, спиной к блоку'),
        line('hammer_curl', 12, [10, 12]),
        line('reverse_wrist_curl', 15, [10, 15], 'Предплечья на скамье'),
      ],
    ],
  },
];
