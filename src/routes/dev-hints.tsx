import { Redirect } from 'expo-router';

/** An address of former versions. */
export default function DevHintsRoute() {
  return <Redirect href="/" />;
}
