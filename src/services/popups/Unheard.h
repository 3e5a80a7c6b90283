#pragma once
#include <functional>
#include <vector>

#include "api/PatientOrder.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Lists.h"
#include "engine/data/Field.h"
#include "services/popups/IPopup.h"

namespace services {

// What every `Unheard` does, whatever it keeps.
class UnheardOrders : public Owner {
 protected:
  using Rewrite = Json (*)(const Json& order);  // as this client writes it: what is kept may come from an older one
  UnheardOrders(const char* pref, Rewrite rewrite) : pref(pref), rewrite(rewrite) {}
  void Add(const Json& order);
  void Remove(const Json& order);
  void RemoveOnceRead(const Json& order, const std::function<void()>& tell);
  Json::Array LeftOrders() const;

 private:
  Json::Array Kept() const;
  void Write(Json::Array orders) const;
  void OnPopupGone(IPopup* popup);

  // An order whose end stands in popups that the player hasn't closed yet.
  struct Announcement {
    Json order;
    long long player;
    std::vector<IPopup*> unread;
  };
  const char* pref;
  Rewrite rewrite;
  std::vector<Announcement> announcements;
};

// What a player has ordered and not heard the end of. The phone keeps it, since his session or the client may end
// before he is told; then he is told once he is back.
//
//   unheard.Keep(order);                                   // before it is sent
//   unheard.Tell(order, [&] { ShowPopup(...); });          // says how it ended
//   for (const Order& one : unheard.Left()) LookUp(one);   // when the client starts, and when he signs in
//
// T is a record that `Write` turns into Json, or a plain value.
template <class T> class Unheard : public UnheardOrders {
 public:
  explicit Unheard(const char* pref)
      : UnheardOrders(pref, [](const Json& order) { return Written(ReadValue<T>(order)); }) {}
  void Keep(const T& order) { Add(Written(order)); }
  // The phone keeps it until he has read the popups that `tell` opens. Without any it has told him on the page.
  void Tell(const T& order, const std::function<void()>& tell) { RemoveOnceRead(Written(order), tell); }
  void Forget(const T& order) { Remove(Written(order)); }  // it needs no word
  template <class F> void Change(T& order, F change) {     // here and on the phone
    const Json before = Written(order);
    change(order);
    if (before == Written(order)) return;
    Keep(order);
    Remove(before);
  }
  // Finds out how those that are left have ended, one after the other; `order` is the one that sends such orders, and
  // `question` and `patience` are what it looks them up with. `found` hears each answer, and tells the player or
  // forgets the order. While `order` is busy nothing happens: call it again afterwards.
  void LookUp(api::PatientOrder& order, std::function<Request(const T&)> question,
              std::function<void(const T&, const ReqEvtArgs&)> found, std::function<api::Patience(const T&)> patience) {
    const auto left = Left();
    if (left.empty()) return;
    auto next = [=, this, &order, first = left.front()](const ReqEvtArgs& answer) {
      found(first, answer);
      if (!IsLeft(first)) LookUp(order, question, found, patience);
    };
    order.Resume(question(left.front()), next, patience(left.front()));
  }
  std::vector<T> Left() const { return ReadValue<std::vector<T>>(LeftOrders()); }  // those that nobody has told him
  bool IsLeft(const T& order) const { return Contains(LeftOrders(), Written(order)); }

 private:
  static Json Written(const T& order) {
    if constexpr (requires { order.Write(); }) return order.Write();
    else return order;
  }
};

}  // namespace services
