// A callable that is kept: what engine functions take where you write a lambda. Cheaper to compile than
// std::function, and moves only.
#pragma once
#include <new>
#include <type_traits>
#include <utility>

// Keeps one callable of any fitting type behind two function pointers: `call` runs it, `destroy`
// frees it. Small, trivially copyable ones lie within the object, others on the heap.
template <class> class Function;

template <class R, class... A> class Function<R(A...)> {
 public:
  Function() = default;
  template <class F>
  requires(!std::is_same_v<F, Function> && requires(F f, A... a) { static_cast<R>(f(std::forward<A>(a)...)); })
      Function(F callable) {
    // With 8-byte pointers there is room for 16 bytes: a lambda holding two pointers stays inside,
    // one holding a std::string goes to the heap.
    if constexpr (sizeof(F) <= sizeof(Store) && std::is_trivially_copyable_v<F>) {
      new (store.here) F(callable);
      call = [](Store& s, A... a) -> R { return (*reinterpret_cast<F*>(s.here))(std::forward<A>(a)...); };
    } else {
      store.there = new F(std::move(callable));
      call = [](Store& s, A... a) -> R { return (*static_cast<F*>(s.there))(std::forward<A>(a)...); };
      destroy = [](void* f) { delete static_cast<F*>(f); };
    }
  }
  // Emptying the other's `destroy` keeps both from deleting the same heap object.
  Function(Function&& o) noexcept
      : store(o.store), call(std::exchange(o.call, nullptr)), destroy(std::exchange(o.destroy, nullptr)) {}
  // What was held here lives on in o.
  Function& operator=(Function&& o) noexcept {
    std::swap(store, o.store);
    std::swap(call, o.call);
    std::swap(destroy, o.destroy);
    return *this;
  }
  ~Function() {
    if (destroy) destroy(store.there);
  }
  // Must not be empty: `call` is null then.
  R operator()(A... a) const { return call(store, std::forward<A>(a)...); }
  explicit operator bool() const { return call; }

 private:
  union Store {
    void* there;
    alignas(void*) char here[2 * sizeof(void*)];
  };
  mutable Store store{};
  R (*call)(Store&, A...) = nullptr;
  void (*destroy)(void*) = nullptr;
};
