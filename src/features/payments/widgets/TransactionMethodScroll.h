#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"
#include "shell/buttons/ClipboardButtons.h"

namespace features::payments {

// A way to pay, as a tile: its picture, its name, its limits, whether it costs something, and what else the casino says
// of it ("terms"). One that only says where to pay has a description instead, and a button that copies it.
class TransactionMethodScrollItem : public Component {
 public:
  void OnCreate() override;
  void Init(TransactionMethod data);
  Event<TransactionMethod> Clicked;

 private:
  void OnClick() { Clicked.Raise(method); }

  TransactionMethod method;
  Ref<Text> title = field("title"), limit = field("limit"), commission = field("commission"),
            description = field("description"), terms = field("terms");
  Ref<Image> mainImage = field("mainImage");
  Ref<Button> mainButton = field("mainButton");
  Ref<CopyButton> copyButton = field("copyButton");
};

// The ways to pay in or out, from which the player chooses.
class TransactionMethodScroll : public Component {
 public:
  void UpdateData(const std::vector<TransactionMethod>& methods);
  void ResetScrollPosition();
  Event<TransactionMethod> Chosen;

 private:
  void OnClicked(TransactionMethod method) { Chosen.Raise(method); }

  Template elementTemplate = field("elementTemplate"), elementTemplateLong = field("elementTemplateLong");
  Ref<Object> content = field("content"), empty = field("empty");
};

}  // namespace features::payments
