import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { SheetHead } from '@/workout-ui/sheets/SheetHead';
import { SheetRemark } from '@/workout-ui/sheets/SheetRemark';
import { SwapBody } from '@/workout-ui/sheets/SwapBody';
import type { SwapModel } from '@/workout-ui/sheets/swapModel';

const SWAP_TITLE = 'Чем заменить';

export function SwapHead({ sub, onClose }: { sub: string; onClose: () => void }) {
  const { colors } = useTheme();
  return (
    <View style={styles.head}>
      <View style={styles.titles}>
        <SheetHead title={SWAP_TITLE} sub={sub} />
      </View>
      <IconButton
        label="Закрыть"
        icon={CloseIcon}
        size={20}
        color={colors.faint}
        onPress={onClose}
        style={styles.close}
      />
    </View>
  );
}

interface SwapSheetProps {
  /** Null closes the sheet. */
  model: SwapModel | null;
  /** What stays of the plan. */
  keeps: string | null;
  onPick: (exerciseId: string) => void;
  onSearch: () => void;
  onClose: () => void;
}

/** The replacements as a sheet of their own. */
export function SwapSheet(props: SwapSheetProps) {
  const { onPick, onSearch, onClose } = props;
  const { content } = useLastContent(props.model && props);
  return (
    <Sheet visible={props.model !== null} label={SWAP_TITLE} onClose={onClose}>
      {content?.model && (
        <>
          <SwapHead sub={content.model.sub} onClose={onClose} />
          {content.keeps ? <SheetRemark>{typo(content.keeps)}</SheetRemark> : null}
          <SwapBody
            model={content.model}
            onPick={exerciseId => {
              onPick(exerciseId);
              onClose();
            }}
            onSearch={() => {
              onClose();
              onSearch();
            }}
          />
        </>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  titles: { flex: 1 },
  // The negative margin makes the cross end where the rows end.
  close: { marginRight: -12 },
});
