#pragma once
#include <algorithm>
#include <array>
#include <bit>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Ref.h"

namespace engine {

// A list of subscribers. An owner that is gone drops out by itself; the same owner and handler subscribed twice count
// once; raising walks a snapshot in order of subscription, and skips subscribers that were removed meanwhile.
template <class... Args> class Event {
 public:
  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  template <class O, class C, class R> void Subscribe(O* owner, R (C::*handler)(Args...)) {
    C* target = owner;
    Key key = KeyOf(handler);
    if (Find(owner->GetHandle(), key)) return;
    Add({owner->GetHandle(), key, [target, handler](Args... args) { (target->*handler)(args...); }});
  }
  template <class O, class C, class R> void Unsubscribe(O* owner, R (C::*handler)(Args...)) {
    Key key = KeyOf(handler);
    Remove([&](const Entry& entry) { return entry.owner == owner->GetHandle() && entry.key == key; });
  }
  // Subscribes if `on`, unsubscribes otherwise: one line for a subscription that lasts for a time.
  template <class O, class C, class R> void Listen(O* owner, R (C::*handler)(Args...), bool on) {
    if (on) Subscribe(owner, handler);
    else Unsubscribe(owner, handler);
  }

  // Any callable that lives as long as its owner; each call of this adds one. Ends with the owner or `Drop`.
  template <class O, class F>
    requires std::invocable<F&, Args...>
  void Subscribe(O* owner, F handler) {
    Add({owner->GetHandle(), {}, std::move(handler)});
  }
  void Drop(const Owner* owner) {
    Remove([&](const Entry& entry) { return entry.owner == owner->GetHandle(); });
  }
  void Clear() {
    Remove([](const Entry&) { return true; });
  }
  bool HasSubscribers() const {
    return entries && std::any_of(entries->begin(), entries->end(), [](const auto& e) { return e->owner.Get(); });
  }

  void Raise(Args... args) const {
    auto snapshot = entries;
    if (!snapshot) return;
    for (const auto& entry : *snapshot)
      if (!entry->removed && entry->owner.Get()) Guarded("event handler", [&] { entry->run(args...); });
  }

 private:
  using Key = std::array<std::byte, 2 * sizeof(void*)>;
  struct Entry {
    Handle owner;
    Key key{};
    std::function<void(Args...)> run;
    bool removed = false;
  };
  using Entries = std::vector<std::shared_ptr<Entry>>;

  template <class H> static Key KeyOf(H handler) {
    static_assert(sizeof handler == sizeof(Key));
    return std::bit_cast<Key>(handler);
  }
  bool Find(Handle owner, const Key& key) const {
    return entries && std::any_of(entries->begin(), entries->end(),
                                  [&](const auto& e) { return e->owner == owner && e->key == key; });
  }
  // While an event is being raised its list is never changed, but replaced by a copy.
  Entries& Own() {
    if (!entries) entries = std::make_shared<Entries>();
    else if (entries.use_count() > 1) entries = std::make_shared<Entries>(*entries);
    return *entries;
  }
  void Add(Entry entry) {
    Entries& own = Own();
    if (own.size() == own.capacity()) std::erase_if(own, [](const auto& e) { return !e->owner.Get(); });
    own.push_back(std::make_shared<Entry>(std::move(entry)));
  }
  template <class P> void Remove(P matches) {
    if (!entries) return;
    std::erase_if(Own(), [&](const auto& entry) { return matches(*entry) && (entry->removed = true); });
  }

  std::shared_ptr<Entries> entries;
};

}  // namespace engine
