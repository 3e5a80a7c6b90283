#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/deposit/PurchaseTransactionProxy.h"
#include "shell/lists/PagedList.h"

namespace features::payments {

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
