import { metricsError } from '@/body/entry/measurementDraft';

import { hashOf } from '../account/secrets';
import { addDays } from '../base/moments';
import type { DiaryCall, Operation } from '../base/operation';
import { isImageType, MB, typeFromBytes } from '../base/reading';
import { refuse } from '../base/refusal';
import { addMeasurement } from './measurements';
import { readReport } from './pdfReport';

const MAX_REPORT_BYTES = 20 * MB;

function uploadPdf({ db, file, profileId, now }: DiaryCall) {
  if (typeFromBytes(file) !== 'application/pdf') refuse(400, 'Это не PDF');
  const hash = hashOf(file);
  const known = db.one<{ id: string }>(
    'SELECT id FROM measurements WHERE profile_id = ? AND file_hash = ? AND deleted_at IS NULL',
    profileId,
    hash,
  );
  if (known) return { measurement_id: known.id };
  const report =
    readReport(file, addDays(now.slice(0, 10), 1)) ??
    refuse(422, 'Не удалось прочитать отчёт. Введите показатели вручную.');
  const { measured_on, metrics, segments } = report;
  const mistake = metricsError(metrics);
  if (mistake) refuse(422, `${mistake}. Проверьте отчёт или введите показатели вручную.`);
  return {
    measurement_id: addMeasurement(db, profileId, measured_on, metrics, segments, hash),
  };
}

export const reportOperations: Operation[] = [
  {
    method: 'POST',
    path: '/uploads/pdf',
    who: 'W',
    diary: 'query',
    takes: MAX_REPORT_BYTES,
    run: uploadPdf,
  },
  {
    method: 'POST',
    path: '/uploads/photo-extract',
    who: 'account',
    takes: MAX_REPORT_BYTES,
    // This server can't read photos, and says so instead of guessing.
    run: ({ file }) =>
      isImageType(typeFromBytes(file))
        ? refuse(422, 'Этот сервер читает только PDF-отчёты. Введите показатели вручную.')
        : refuse(400, 'Это не фото. Подойдёт JPEG, PNG или WebP.'),
  },
];
