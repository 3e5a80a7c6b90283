#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/payments/deposit/PurchaseTransactionProxy.h"
#include "services/theme/Themed.h"
#include "shell/lists/PagedList.h"

namespace features::payments {

// What has changed at the head of a list that the player reads: he stays where he is. `hasMore`: entries follow, of which
// the newest ones say nothing.
template <class T>
void TakeNewest(PagedList<T>& list, const std::vector<T>& newest, bool hasMore) {
  size_t place = 0;
  for (const T& one : newest) {
    auto held = std::ranges::find(list.entries, one.id, &T::id);
    if (held != list.entries.end())
      *held = one;
    else
      list.entries.insert(list.entries.begin() + static_cast<ptrdiff_t>(place++), one);
  }
  auto isGone = [&](const T& held) { return std::ranges::find(newest, held.id, &T::id) == newest.end(); };
  auto end = hasMore && !newest.empty() ? std::ranges::find(list.entries, newest.back().id, &T::id) : list.entries.end();
  list.entries.erase(std::remove_if(list.entries.begin(), end, isGone), end);
  list.Refresh();
}

// One deposit: when, how much, and what became of it.
class PurchaseHistoryElement : public Component {
 public:
  void OnCreate() override;
  void Init(const PurchaseTransactionData& data);

 private:
  void OnTap();
  std::optional<PurchaseTransactionData> entry;
  Ref<Text> dateText = field("dateText"), summ = field("summ"), status = field("status");
  Ref<Themed> statusLook = field("statusLook");
};

// What the player has paid in. It is asked for when he first looks.
class PurchaseHistoryView : public Component {
 public:
  void OnStart() override;
  void Open();

 private:
  void OnUpdateHistory();
  Ref<RecycledList> list = field("list");
  PagedList<PurchaseTransactionData> deposits;
  Ref<PurchaseTransactionProxy> proxy;
};

}  // namespace features::payments
