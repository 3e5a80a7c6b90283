#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/withdraw/PayOutMethodBase.h"
#include "shell/lists/RecycledList.h"

namespace features::payments {

// A card or a wallet that money can go to.
struct PayOutItem {
  std::string id, title, picture;
  friend bool operator==(const PayOutItem&, const PayOutItem&) = default;
};

// "frame": shown while it is picked.
class PayOutItemElement : public Component {
 public:
  void OnCreate() override;
  void Init(const PayOutItem& item, bool isPicked, bool canDelete);
  Event<const std::string&> ItemSelected, DeleteClicked;  // its id

 private:
  void OnTap() { ItemSelected.Raise(std::string(id)); }
  void OnDelete() { DeleteClicked.Raise(std::string(id)); }
  std::string id;
  Ref<Text> title = field("title");
  Ref<Image> image = field("image");
  Ref<Object> frame = field("frame");
  Ref<Button> deleteButton = field("deleteButton");
};

// Where the player picks the card or the wallet to which he withdraws. It is remembered by its id, so that it stays
// picked while the list changes. Data: "list", "nextButton", "countText" and "countTerm", "deleteQuestion" and
// "missing" (terms); with "deleteModeBtn" the buttons that delete show only when he asks for them; "attachBtn" adds
// one.
class PayOutPickView : public PayOutMethodBase {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  void UpdateItems(std::vector<PayOutItem> changed);
  void ShowAttachAmount(const Decimal& amount);  // what adding one pays in
  void AllowDeletion(bool on) { deleteModeBtn->Host()->SetActive(on); }
  Event<const std::string&> Delete;
  Event<> Attach;
  Event<const std::string&> Picked;  // "continue"

  void Start(Json data) { TryStartTransaction(std::move(data)); }

 private:
  void Show();
  void Pick(const std::string& id);
  void OnDelete(const std::string& id);
  void OnNext() { Picked.Raise(std::string(picked)); }
  void OnAttach() { Attach.Raise(); }
  void ToggleDeleteMode();

  std::vector<PayOutItem> items;
  std::string picked;
  bool isDeleteMode = false;
  bool picksFirst = field("picksFirst", false);
  std::string countTerm = field("countTerm"), deleteQuestion = field("deleteQuestion"), missing = field("missing");
  Ref<RecycledList> list = field("list");
  Ref<Text> countText = field("countText");
  Ref<Button> nextButton = field("nextButton"), deleteModeBtn = field("deleteModeBtn"), attachBtn = field("attachBtn");
};

}  // namespace features::payments
