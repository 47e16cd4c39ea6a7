import { useState } from 'react';

import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { LicensesSheet } from '@/more/LicensesSheet';
import { rowDividers } from '@/more/rowDividers';

export function AboutRows() {
  const [licensesOpen, setLicensesOpen] = useState(false);
  // Before the licences come: check, apk, restart, dev.
  const divider = rowDividers([['licenses', true]]);
  return (
    <>
      <GroupTitle>О приложении</GroupTitle>
      <Group>
        <Row
          title="Лицензии"
          divider={divider.licenses}
          onPress={() => setLicensesOpen(true)}
        />
      </Group>
      <LicensesSheet visible={licensesOpen} onClose={() => setLicensesOpen(false)} />
    </>
  );
}
