import { NBSP } from '@/foundation/language/russian';
// oxlint-disable-next-line no-restricted-imports -- What was built is as good as a constant.
import { appVersion as version, buildNumber } from '@/platform/build';

export function appVersion(): string {
  const build = buildNumber && ` (сборка${NBSP}${buildNumber})`;
  return `Vandelorix ${version}${build}`.trim();
}
