import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import type { CardScroll } from '@/active-workout/running/actions/cardScrollService';

interface CardPlaceProps {
  cardId: string;
  scroll: CardScroll;
  children: ReactNode;
}

/** Lets the screen scroll to a card. */
export function CardPlace({ cardId, scroll, children }: CardPlaceProps) {
  const card = useRef<ViewInstance>(null);
  useLayoutEffect(
    () => (card.current ? scroll.addCard(cardId, card.current) : undefined),
    [cardId, scroll],
  );
  return (
    <View ref={card} collapsable={false}>
      {children}
    </View>
  );
}
