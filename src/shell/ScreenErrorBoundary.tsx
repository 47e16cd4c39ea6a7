import { Component, type ReactNode } from 'react';

import { Notice } from '@/foundation/ui/Notice';

/** One screen that fails must not take the others and a running workout along. */
export class ScreenErrorBoundary extends Component<
  { children: ReactNode },
  { hasFailed: boolean }
> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <Notice
        title="Экран не открылся"
        text="Записи целы, остальные экраны работают."
        action="Попробовать ещё раз"
        onAction={() => this.setState({ hasFailed: false })}
      />
    );
  }
}
