/**
 * The browser's feature that runs the timers of a window once a minute after five minutes behind others.
 * Calls and alarms must ring while a game covers the window.
 */
export const SLOW_TIMERS = 'IntensiveWakeUpThrottling';
