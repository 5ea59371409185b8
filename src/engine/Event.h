// Events: ordered lists of handlers.
#pragma once
#include <concepts>
#include <source_location>

#include "engine/Function.h"
#include "engine/Ref.h"

struct Connection {
  Connection() {}
  explicit Connection(int n) : number(n) {}
  int number = 0;
};

// The part of an event that doesn't depend on what it carries.
class EventBase {
 public:
  EventBase() = default;
  EventBase(const EventBase&) = delete;
  void Remove(Connection connection);
  void Remove(const Entity* owner);  // all of this owner's
  bool IsEmpty() const;

 protected:
  struct Handler {
    virtual ~Handler() = default;
    Handler* next = nullptr;
    Lifetime owner;
    std::source_location place;  // that added it
    int token = 0, removedAt = 0;
  };
  struct Walk {  // over those that were there when it began
    explicit Walk(EventBase& event);
    ~Walk();
    Handler* Next();
    EventBase& event;
    Handler* at = nullptr;
    int start;
  };
  ~EventBase();
  Connection Add(const Entity* owner, Handler* handler);
  void ThrowIfAnswered(std::source_location again) const;
  static void Failed(const Handler& handler);

 private:
  void Sweep();
  Handler* first = nullptr;
  int clock = 0, walks = 0;
};

// Event<> Opened;  Event<void(int lives)> LifeClaimed;  Event<bool(const BallActionData&)> OnExplode;
//
// Handlers run in the order they were added; adding one twice calls it twice. Those added or removed while the event
// is raised count from the next raise on. A handler that fails is logged, with the line that added it, and stops no
// other.
template <class Signature = void()> class Event;

template <class R, class... A> class Event<R(A...)> : public EventBase {
 public:
  // The connection ends by itself: what a component adds in OnEnabled when it is disabled, anything else when the
  // owner is destroyed.
  using Place = std::source_location;
  Connection Add(Entity* owner, Function<R(A...)> handler, Place place = Place::current()) {
    return EventBase::Add(owner, new Bound(std::move(handler), place));
  }
  template <std::derived_from<Entity> T, std::derived_from<Entity> C>
  Connection Add(T* owner, R (C::*method)(A...), Place place = Place::current()) {
    return AddMethod(owner, static_cast<R (Entity::*)(A...)>(method), place);
  }
  // For what is true in every scene, written beside a feature:
  //   static auto showCoins = coinTotal.Changed().Always([](int coins) { ... });
  // A question has one such answer: with a second one the game doesn't start. What has an owner can still overrule it.
  Connection Always(Function<R(A...)> handler, Place place = Place::current()) {
    if constexpr (!std::is_void_v<R>) ThrowIfAnswered(place);
    return EventBase::Add(nullptr, new Bound(std::move(handler), place));
  }
  // Of a question: the answer of its last handler; without any, a default one.
  R Ask(A... a) requires(!std::is_void_v<R>) { return Raise(a...); }
  // Tells that something happens. Where handlers can answer all the same, the last one's answer comes back.
  R Raise(A... a) {
    if constexpr (std::is_void_v<R>) {
      CallEach([&](auto& call) { call(a...); });
    } else {
      R answer{};
      CallEach([&](auto& call) { answer = call(a...); });
      return answer;
    }
  }

 private:
  struct Bound final : Handler {
    Bound(Function<R(A...)> f, Place p) : call(std::move(f)) { place = p; }
    Function<R(A...)> call;
  };
  template <class F> void CallEach(F how) {
    Walk walk(*this);
    while (auto* handler = static_cast<Bound*>(walk.Next())) {
      try {
        how(handler->call);
      } catch (...) {
        Failed(*handler);
      }
    }
  }
  Connection AddMethod(Entity* owner, R (Entity::*method)(A...), Place place) {
    return Add(
        owner, [owner, method](A... a) -> R { return (owner->*method)(a...); }, place);
  }
};
