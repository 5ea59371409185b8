/*
 * Hands out one event per kind of window, made when first asked for; map entries stay put, so the
 * returned reference remains valid.
 */
#include "app/popups/Opening.h"

Event<void(Ref<Object> window, WindowEnd how)>& Closed(Popups kind) {
  static std::map<Popups, Event<void(Ref<Object>, WindowEnd)>> events;
  return events[kind];
}
