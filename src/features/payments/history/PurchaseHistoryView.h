#pragma once
#include <algorithm>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/deposit/PurchaseTransactionProxy.h"
#include "shell/lists/PagedList.h"

namespace features::payments {

// What has changed at the head of a list that the player reads: he stays where he is. `hasMore`: entries follow, of
// which the newest ones say nothing.
template <class T> void TakeNewest(PagedList<T>& list, std::vector<T> newest, bool hasMore) {
  if (newest.empty() && hasMore) return;
  auto last = hasMore ? std::ranges::find(list.entries, newest.back().id, &T::id) : list.entries.end();
  if (last != list.entries.end()) newest.insert(newest.end(), last + 1, list.entries.end());
  list.entries = std::move(newest);
  list.Refresh();
}

// How a row tells what became of a payment: by a word and a sign, both in the same colour.
struct StatusInfo {
  const char *term, *look, *sign;
  void Show(Text* word, Image* picture) const;
};

// Explains to the player what may have become of an amount that was not paid, and offers the page of the support.
void TellNotPaid(const char* title, const char* term, const Decimal& amount);

// One deposit: when, how much, and what became of it.
class PurchaseHistoryElement : public Component {
 public:
  void OnCreate() override;
  void Init(const PurchaseTransactionData& data);

 private:
  void OnTap();
  std::optional<PurchaseTransactionData> entry;
  Ref<Text> dateText = field("dateText"), summ = field("summ"), status = field("status");
  Ref<Image> sign = field("sign");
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
