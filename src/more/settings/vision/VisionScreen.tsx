import { useA11y } from '@/foundation/settings/useA11y';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { MorePage } from '@/more/MorePage';
import { AppVisionRows } from '@/more/settings/vision/AppVisionRows';
import { ColorVisionChoice } from '@/more/settings/vision/ColorVisionChoice';
import { PhoneVisionRows } from '@/more/settings/vision/PhoneVisionRows';
import { spokenSetExample } from '@/more/settings/vision/visionTexts';

export function VisionScreen() {
  const { system } = useA11y();
  const { units } = useAppSettings().settings;
  return (
    <MorePage title="Особенности зрения">
      <GroupTitle>Из настроек телефона</GroupTitle>
      <PhoneVisionRows />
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
    </MorePage>
  );
}
