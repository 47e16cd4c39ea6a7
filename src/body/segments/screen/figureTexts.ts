import {
  fatLayerOpacity,
  mixColor,
  type NormUpperLimits,
  visceralOpacity,
} from '@/body/segments/figure/fatLayers';
import type { LegendEntry } from '@/body/segments/Legend';
import { wholePercent } from '@/body/segments/norm/normRows';
import type { SegmentVerdicts } from '@/body/segments/segmentVerdicts';
import { round } from '@/foundation/language/round';
import type { ThemeValue } from '@/foundation/theme/palettes';
import type { SegmentReading, Tissue } from '@/records/accountRecords';
import {
  ESTIMATE_BAND,
  type FatCuts,
  normBand,
  normColor,
  normText,
  normWords,
  SEGMENT_KEYS,
  segmentItem,
  segmentNames,
  visceralStatus,
} from '@/training-data/bodyNorms';

interface Visceral {
  level: number;
  color: string;
}

/** Where normal fat ends, in percent of the analyser's norm. */
export function fatNormLimits(cuts: FatCuts | null): {
  normTop: NormUpperLimits;
  normLine: string;
} {
  const top = (group: keyof FatCuts) => {
    const { hi } = normBand('fat', cuts?.[group]);
    return Number.isFinite(hi) ? hi : ESTIMATE_BAND.fat.hi;
  };
  const estimated = (['arm', 'trunk', 'leg'] as const).some(
    group => !normBand('fat', cuts?.[group]).ownHi,
  );
  return {
    normTop: { arm: top('arm'), trunk: top('trunk'), leg: top('leg') },
    normLine: estimated ? 'граница нормы · оценка' : 'граница нормы',
  };
}

interface FigureFacts {
  segments: readonly SegmentReading[];
  norms: SegmentVerdicts;
  tissue: Tissue;
  normLine: string;
  visceral: Visceral | null;
}

export function figureSpoken({ segments, norms, tissue, normLine, visceral }: FigureFacts): string {
  const fat = tissue === 'fat';
  const parts = SEGMENT_KEYS.map(key => {
    const percent = fat ? segmentItem(segments, tissue, key)?.percent_of_standard : null;
    const norm = norms[key];
    return [
      segmentNames[key].toLowerCase(),
      ...(percent == null ? [] : [wholePercent(percent)]),
      norm ? normText(norm) : 'нет данных о норме',
    ].join(', ');
  });
  if (fat) parts.push(`пунктир — ${normLine}`);
  if (visceral) {
    const word = normWords[visceralStatus(round(visceral.level, 0))];
    parts.push(`висцеральный жир, уровень ${round(visceral.level, 0)}, ${word}`);
  }
  return `${fat ? 'Жир' : 'Мышцы'} по сегментам к норме InBody: ${parts.join('; ')}`;
}

type Look = Pick<ThemeValue, 'colors' | 'themeName'>;

/** Only what the figure shows; muscle above the norm is as good as normal. */
export function figureLegend(facts: Omit<FigureFacts, 'segments'>, look: Look): LegendEntry[] {
  const { norms, tissue, normLine, visceral } = facts;
  const { colors, themeName } = look;
  const fat = tissue === 'fat';
  const known = Object.values(norms).filter(norm => norm !== null);
  const statuses = fat ? (['ok', 'high', 'low'] as const) : (['ok', 'low'] as const);
  const isShown = (status: string) =>
    known.some(norm => (!fat && norm.status === 'high' ? 'ok' : norm.status) === status);

  const entries: LegendEntry[] = statuses.filter(isShown).map(status => {
    const color = normColor(status, tissue, colors);
    if (!fat) return { label: normWords[status], fill: color };
    const fill = mixColor(color, colors.panel, fatLayerOpacity(themeName));
    return { label: normWords[status], fill, edge: color, wide: true };
  });
  if (known.some(({ estimate }) => estimate)) entries.push({ label: 'по оценке' });
  if (visceral) {
    const fill = mixColor(visceral.color, colors.panel, visceralOpacity(visceral.level));
    entries.push({ label: 'висцеральный (пресс)', fill, wide: true });
  }
  if (fat) entries.push({ label: normLine, dashed: colors.segmentFatNormLine });
  return entries;
}
