import { useA11y } from '@/foundation/settings/useA11y';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { MoreSubpage } from '@/more/MoreSubpage';
import { AppVisionRows } from '@/more/settings/vision/AppVisionRows';
import { ColorVisionChoice } from '@/more/settings/vision/ColorVisionChoice';
import { SystemVisionRows } from '@/more/settings/vision/SystemVisionRows';
import { spokenSetExample } from '@/more/settings/vision/visionTexts';

export function VisionScreen() {
  const { system } = useA11y();
  const { units } = useAppSettings().settings;
  return (
    <MoreSubpage title="Особенности зрения">
      <GroupTitle>Из настроек телефона</GroupTitle>
      <SystemVisionRows />
      <GroupTitle>Поверх системы</GroupTitle>
      <AppVisionRows />
      <GroupTitle>Цветовое зрение</GroupTitle>
      <ColorVisionChoice />
      <GroupTitle>Экранный диктор</GroupTitle>
      <Group>
        <Row
          wrapTitle
          title="Как TalkBack читает тренировку"
          hint={spokenSetExample(units, system.screenReader)}
        />
      </Group>
    </MoreSubpage>
  );
}
