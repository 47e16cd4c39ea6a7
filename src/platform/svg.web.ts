import type { ReactElement } from 'react';

import { createElement } from './elements.web';

export default function Svg(props: object): ReactElement {
  return createElement('svg', props);
}

// The browser draws these by itself, without a component for each line.
export const Circle = 'circle';
export const ClipPath = 'clipPath';
export const Defs = 'defs';
export const Ellipse = 'ellipse';
export const G = 'g';
export const Line = 'line';
export const LinearGradient = 'linearGradient';
export const Mask = 'mask';
export const Path = 'path';
export const Pattern = 'pattern';
export const Polyline = 'polyline';
export const RadialGradient = 'radialGradient';
export const Rect = 'rect';
export const Stop = 'stop';
export const Text = 'text';
