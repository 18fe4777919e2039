/** The player wants to sit down. Context: the seat, counted from 1. */
export const EVENT_PLACE_JOIN = 'event_place_join';
