import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import type { CardScroll } from '@/active-workout/running/cardScrollService';

interface CardPlaceProps {
  cardId: string;
  scroll: CardScroll;
  children: ReactNode;
}

/** Lets the screen scroll to a card. */
export function CardPlace({ cardId, scroll, children }: CardPlaceProps) {
  const place = useRef<ViewInstance>(null);
  useLayoutEffect(
    () => (place.current ? scroll.addCard(cardId, place.current) : undefined),
    [cardId, scroll],
  );
  return (
    <View ref={place} collapsable={false}>
      {children}
    </View>
  );
}
