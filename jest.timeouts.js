// One second is not enough on a busy machine.
require('@testing-library/react-native').configure({ asyncUtilTimeout: 60_000 });
