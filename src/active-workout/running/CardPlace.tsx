import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import type { CardScroll } from '@/active-workout/running/actions/cardScrollService';

interface CardPlaceProps {
  cardId: string;
  scroll: CardScroll;
  /** Comes into sight together with the card. */
  above?: ReactNode;
  children: ReactNode;
}

/** Lets the screen scroll to a card. */
export function CardPlace({ cardId, scroll, above, children }: CardPlaceProps) {
  const block = useRef<ViewInstance>(null);
  const card = useRef<ViewInstance>(null);
  useLayoutEffect(
    () =>
      card.current && block.current
        ? scroll.addCard(cardId, card.current, block.current)
        : undefined,
    [cardId, scroll],
  );
  return (
    <View ref={block} collapsable={false}>
      {above}
      <View ref={card} collapsable={false}>
        {children}
      </View>
    </View>
  );
}
