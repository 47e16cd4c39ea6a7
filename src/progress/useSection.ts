import { useLocalSearchParams, useNavigation, useRouter } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useSharedValue } from 'react-native-reanimated';

import { slideTo, useSlideMs } from '@/progress/SectionPager';
import { PROGRESS_SECTIONS, type ProgressSection } from '@/progress/sections';

/** The open section, and where its pager stands. */
export function useSection() {
  const duration = useSlideMs();
  const position = useSharedValue(0);
  const [section, setSection] = useState<ProgressSection>('training');
  /** The pager slides there by itself. */
  const swipedTo = useRef<ProgressSection | null>(null);

  const onSwipe = useCallback(
    (page: number) => {
      const next = PROGRESS_SECTIONS[page]?.id;
      if (!next || next === section) return;
      swipedTo.current = next;
      setSection(next);
    },
    [section],
  );

  useEffect(() => {
    const slides = swipedTo.current === section;
    swipedTo.current = null;
    if (slides) return;
    const page = PROGRESS_SECTIONS.findIndex(({ id }) => id === section);
    position.set(slideTo(page, duration));
  }, [section, duration, position]);

  useStreakLink(setSection);
  return { section, setSection, position, onSwipe };
}

/** An address with `streak=1` opens the streak over the progress. */
function useStreakLink(setSection: (section: ProgressSection) => void) {
  const router = useRouter();
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const { streak } = useLocalSearchParams<{ streak?: string }>();
  useEffect(() => {
    if (streak !== '1') return;
    setSection('training');
    navigation.setParams({ streak: undefined });
    router.push('/streak');
  }, [streak, router, navigation, setSection]);
}
