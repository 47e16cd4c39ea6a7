import { renewBuild } from './renewBuild';

/** Jest calls this before the browser tests. Whoever names another build keeps it up to date himself. */
export default function setUp() {
  if (!process.env.WEB_FOLDER) renewBuild('web');
}
