const Sequencer = require('@jest/test-sequencer').default;

const LONGEST = /nothingLost/;
const LONG = /simulation|e2e/;
const rank = ({ path }) => (LONGEST.test(path) ? 0 : LONG.test(path) ? 1 : 2);

/** The long files first, or one worker is still busy with its last when all others have ended. */
module.exports = class extends Sequencer {
  sort(tests) {
    return [...super.sort(tests)].sort((a, b) => rank(a) - rank(b));
  }
};
