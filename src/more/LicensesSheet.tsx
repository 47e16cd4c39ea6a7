import { StyleSheet, View } from 'react-native';

import { ARTWORK_CREDIT } from '@/foundation/figure/anatomy';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';

export function LicensesSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { colors, ink, radius } = useTheme();
  return (
    <Sheet visible={visible} title="Лицензии" onClose={onClose}>
      <Text style={[styles.lead, ink.muted]}>
        {typo('Сторонний код и рисунки в приложении и их лицензии.')}
      </Text>
      {LICENSE_CREDITS.map(({ name, use, license, copyright, text }) => (
        <View
          key={name}
          style={[styles.card, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}
        >
          <Text style={[styles.name, ink.text]}>{name}</Text>
          <Text style={[styles.line, ink.muted]}>{`${use} · ${license}`}</Text>
          <Text style={[styles.line, ink.muted]}>{copyright}</Text>
          <Text style={[styles.text, ink.faint]}>{text}</Text>
        </View>
      ))}
    </Sheet>
  );
}

interface LicenseCredit {
  name: string;
  use: string;
  license: string;
  copyright: string;
  text: string;
}

const MIT = `Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`;

const LICENSE_CREDITS: readonly LicenseCredit[] = [
  {
    name: `${ARTWORK_CREDIT.name} ${ARTWORK_CREDIT.version}`,
    use: 'Карта мышц для фигуры тела',
    license: ARTWORK_CREDIT.license,
    copyright: ARTWORK_CREDIT.copyright,
    text: MIT,
  },
];

const styles = StyleSheet.create({
  lead: { paddingBottom: 4, ...face('regular', 15) },
  card: { padding: 14, gap: 4 },
  name: face('heavy', 16),
  line: face('regular', 13),
  text: { paddingTop: 8, ...face('regular', 11) },
});
