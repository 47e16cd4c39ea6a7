import { fireEvent, render, screen } from '@testing-library/react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';

const LOOK = { idle: 'grey', off: 'black', height: 100 };

test('a figure is drawn again only for other colours', async () => {
  const figure = (color: string, edge?: string) => (
    <BodyFigure
      {...LOOK}
      accessibilityLabel="Фигура"
      fills={{ chest: color }}
      outlines={edge ? { chest: edge } : null}
    />
  );
  const drawn = () => screen.getByRole('image', { name: 'Фигура' }).props;
  const { rerender } = await render(figure('red'));
  const first = drawn();
  await rerender(figure('red'));
  expect(drawn()).toBe(first);
  await rerender(figure('red', 'gold'));
  const outlined = drawn();
  expect(outlined).not.toBe(first);
  await rerender(figure('blue', 'gold'));
  expect(drawn()).not.toBe(outlined);
});

test('figures on one page have gradients of their own', async () => {
  const figure = <BodyFigure {...LOOK} fills={{}} glow="red" />;
  const page = await render(
    <>
      {figure}
      {figure}
    </>,
  );
  const names = JSON.stringify(page.toJSON()).match(/"name":"vxGlow[A-Za-z0-9]+"/g);
  expect(new Set(names).size).toBe(2);
});

describe('the calendar', () => {
  beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 15, 18), doNotFake: ['nextTick'] }));
  afterEach(() => jest.useRealTimers());

  test('picks past days and today, and pages no further', async () => {
    const pick = jest.fn();
    await render(<MonthCalendar picker value={null} onChange={pick} />);
    expect(screen.queryByRole('button', { name: /^16 марта/ })).toBeNull();
    expect(screen.getByRole('button', { name: 'Следующий месяц' })).toBeDisabled();
    await fireEvent.press(screen.getByRole('button', { name: '15 марта 2026, сегодня' }));
    expect(pick).toHaveBeenLastCalledWith(new Date(2026, 2, 15));

    await fireEvent.press(screen.getByRole('button', { name: 'март 2026, выбрать месяц и год' }));
    expect(screen.getByRole('button', { name: 'апрель' })).toBeDisabled();
    await fireEvent.press(screen.getByRole('button', { name: '2024 год' }));
    await fireEvent.press(screen.getByRole('button', { name: 'апрель' }));
    await fireEvent.press(screen.getByRole('button', { name: '30 апреля 2024' }));
    expect(pick).toHaveBeenCalledTimes(2);
    expect(pick).toHaveBeenLastCalledWith(new Date(2024, 3, 30));
  });

  test('shows future days in its plain form, but takes none', async () => {
    await render(<MonthCalendar value={new Date(2026, 2, 14)} onChange={jest.fn()} />);
    expect(screen.getByRole('button', { name: /^пн 16\sмар$/ })).toBeDisabled();
    expect(screen.getByRole('button', { selected: true, name: /^Вчера, сб 14/ })).toBeEnabled();
  });
});
