// How sliders show their values.

export const percent = (value: number): string => `${Math.round(value * 100)}%`;
export const degrees = (value: number): string => `${Math.round(value)}°`;
export const whole = (value: number): string => String(Math.round(value));
export const seconds = (value: number): string => `${value.toFixed(2)} s`;
