#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "features/payments/records/TransactionsData.h"
#include "shell/lists/RecycledList.h"
#include "shell/widgets/ThemeFollower.h"

namespace features::payments {

// A bank in the list. Data: "title", "image", "frame" (shown while it is picked), "fee" (what the casino says that it
// keeps).
class PayInBankItem : public ThemeFollower {
 public:
  void OnCreate() override;
  void Init(const EripBankData& bank, bool isSelected);
  Event<const std::string&> Clicked;  // its id

 protected:
  void OnTheme() override;

 private:
  void OnClick() { Clicked.Raise(bankId); }
  std::string bankId, shownIcon;
  PayInBankIcon icon = Default<PayInBankIcon>();
  Ref<Text> title = field("title"), fee = field("fee");
  Ref<Image> image = field("image");
  Ref<Object> frame = field("frame");
};

// Banks to choose from, found by any part of their names in either language.
class EripBanksScroll : public Component {
 public:
  void OnCreate() override;
  void UpdateData(std::vector<EripBankData> banks);
  void Renew(std::vector<EripBankData> banks);  // the same with new terms: he goes on where he is
  void Select(const std::string& bankId);       // nothing: none
  void Reset();                                 // an empty search, and the first rows
  Event<const EripBankData&> Clicked;

 private:
  void OnSearchInputChange(std::string text);
  void Find(const std::string& text);
  void OnItem(const std::string& bankId);
  void Show();

  Ref<RecycledList> list = field("list");
  Ref<InputField> searchInput = field("searchInput");
  Ref<Button> clear = field("clear");  // there while something is searched for
  std::vector<EripBankData> initialItemsData, itemsData;
  std::string selected;
};

}  // namespace features::payments
