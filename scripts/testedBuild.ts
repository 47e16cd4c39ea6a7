import { renewBuild } from './renewBuild';

/** Jest calls this before the browser tests. Who names another build cares for it himself. */
export default function setUp() {
  if (!process.env.WEB_FOLDER) renewBuild('web');
}
