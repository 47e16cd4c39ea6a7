/** An Android package that the server offers. `sha256` identifies it. */
export interface ApkInfo {
  version: string;
  versionCode: number;
  /** The version of the native code in the package. */
  runtimeVersion: string;
  /** Bytes. */
  size: number;
  sha256: string;
  url: string;
  notes: string | null;
}

/** What is installed and running; null where the build cannot tell. */
export interface InstalledBuild {
  runtimeVersion: string | null;
  versionCode: number | null;
}

const isText = (value: unknown): value is string => typeof value === 'string';
const isCount = (value: unknown): value is number => Number.isInteger(value) && Number(value) > 0;

/** Null for a record that breaks any rule: then no package is offered. */
export function parseApkInfo(answer: unknown): ApkInfo | null {
  if (typeof answer !== 'object' || answer === null) return null;
  const record = answer as Record<string, unknown>;
  const { version, version_code, runtime_version, size, sha256, url, notes } = record;
  if (!isText(version) || !isCount(version_code) || !isCount(size)) return null;
  if (!isText(runtime_version) || runtime_version === '') return null;
  if (!isText(sha256) || !/^[0-9a-f]{64}$/.test(sha256)) return null;
  if (!isText(url) || !/^https?:\/\/\S/i.test(url)) return null;
  return {
    version,
    versionCode: version_code,
    runtimeVersion: runtime_version,
    size,
    sha256,
    url,
    notes: isText(notes) && notes.trim() !== '' ? notes : null,
  };
}

const DIGITS = /^[0-9]+$/;

/** Only a package with other native code is needed: everything else comes as an update of the bundle. */
export function needsNewApk(installed: InstalledBuild, info: ApkInfo | null): boolean {
  const { runtimeVersion, versionCode } = installed;
  if (!info || !runtimeVersion || info.runtimeVersion === runtimeVersion) return false;
  if (versionCode !== null && info.versionCode <= versionCode) return false;
  if (DIGITS.test(runtimeVersion) && DIGITS.test(info.runtimeVersion)) {
    return Number(info.runtimeVersion) > Number(runtimeVersion);
  }
  return true;
}
