import { createElement, type ReactElement, type SVGProps } from 'react';
import type { StyleProp } from 'react-native';

import StyleSheet from './StyleSheet';

interface SvgDrawingProps extends Omit<SVGProps<SVGSVGElement>, 'style'> {
  style?: StyleProp<object>;
}

export function Svg({ style, children, ...rest }: SvgDrawingProps): ReactElement {
  const [className, inline] = StyleSheet(style);
  return createElement('svg', { ...rest, className, style: inline ?? undefined }, children);
}

export default Svg;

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
export const Polygon = 'polygon';
export const Polyline = 'polyline';
export const RadialGradient = 'radialGradient';
export const Rect = 'rect';
export const Stop = 'stop';
export const Text = 'text';
