/*
 * Keeps handlers in a linked list that may change while it is walked. Remove only stamps a handler
 * with the clock; Sweep deletes stamped ones, and those whose owner is over, once no walk is under
 * way. A Walk shows the handlers that were there at its start: newer ones wait, and one removed
 * meanwhile still has its turn unless its owner is over.
 */
#include "engine/Event.h"

#include "engine/Log.h"
#include "engine/world/Errors.h"
#include "engine/world/World.h"

void EventBase::Failed(const Handler& handler) {
  Log::Error("Event handler of {0}:{1}: {2}", handler.place.file_name(), handler.place.line(), CaughtError());
}

// Those that are raised now, one within the other. None: a handler has destroyed it, and is its last.
static std::vector<EventBase*> raised;

EventBase::~EventBase() {
  auto deleteAll = [first = first]() mutable {
    while (first) delete std::exchange(first, first->next);
  };
  if (walks) {
    // Replaces every entry, since an event can be raised again within itself.
    std::ranges::replace(raised, this, nullptr);
    World::Post(deleteAll);  // one of them is running
  } else {
    deleteAll();
  }
}

Connection EventBase::Add(const Entity* owner, Handler* handler) {
  if (!walks) Sweep();
  handler->owner = owner ? owner->span : Lifetime::Endless();
  handler->token = ++clock;
  Handler** end = &first;
  while (*end) end = &(*end)->next;
  *end = handler;
  return Connection(handler->token);
}

void EventBase::ThrowIfAnswered(std::source_location again) const {
  for (auto* h = first; h; h = h->next)
    if (h->owner == Lifetime::Endless() && !h->removedAt)
      throw std::logic_error(Format("{0}:{1} and {2}:{3} answer the same question for good", h->place.file_name(),
                                    h->place.line(), again.file_name(), again.line()));
}

void EventBase::Remove(Connection connection) {
  for (auto* h = first; h; h = h->next)
    if (h->token == connection.number && !h->removedAt) h->removedAt = ++clock;
}

void EventBase::Remove(const Entity* owner) {
  for (auto* h = first; h; h = h->next)
    if ((h->owner == owner->life || h->owner == owner->shown) && !h->removedAt) h->removedAt = ++clock;
}

bool EventBase::IsEmpty() const {
  for (auto* h = first; h; h = h->next)
    if (!h->removedAt && !h->owner.IsOver()) return false;
  return true;
}

void EventBase::Sweep() {
  for (Handler** at = &first; *at;) {
    Handler* h = *at;
    if (h->removedAt || h->owner.IsOver()) {
      *at = h->next;
      delete h;
    } else {
      at = &h->next;
    }
  }
}

// With tokens 1 and 2 given out, start is 3. A handler added during the walk gets 4 and is left
// out; a removal stamped 5 isn't before 3 and doesn't count yet.
EventBase::Walk::Walk(EventBase& event) : event(event), start(++event.clock) {
  ++event.walks;
  raised.push_back(&event);
}
EventBase::Walk::~Walk() {
  // A null entry means that the event is gone, so it must not be touched. Walks have to end in the
  // reverse order of their start, because raised is a stack.
  if (raised.back() && !--event.walks) event.Sweep();
  raised.pop_back();
}
EventBase::Handler* EventBase::Walk::Next() {
  if (!raised.back()) return nullptr;
  at = at ? at->next : event.first;
  while (at && (at->owner.IsOver() || (at->removedAt && at->removedAt < start))) at = at->next;
  return at && at->token < start ? at : nullptr;  // later ones are newer still
}
