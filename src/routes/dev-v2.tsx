import { Redirect } from 'expo-router';

/** An address of former versions. */
export default function DevV2Route() {
  return <Redirect href="/" />;
}
