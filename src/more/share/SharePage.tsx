import type { ReactNode } from 'react';

import { ErrorText } from '@/foundation/ui/ErrorText';
import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { MoreSubpage } from '@/more/MoreSubpage';

export const Page = (props: { title: string; children: ReactNode }) => (
  <MoreSubpage {...props} from="home" />
);

export const Failure = ({ text, retry }: { text: string; retry?: () => void }) => (
  <>
    <ErrorText>{text}</ErrorText>
    {retry && <OutlineButton label="Обновить" onPress={retry} />}
  </>
);
