#pragma once
#include <string>
#include <vector>

#include "api/Asking.h"
#include "engine/base/Text.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "features/promo/codes/PromoCodeController.h"
#include "shell/fields/ValidatedField.h"
#include "shell/tabs/SubPageWithTab.h"

namespace features::promo {

// A prize of a code, with its name. "badge": round the amount.
class PromoPrizeItem : public Component {
 public:
  void Set(const PromoPrize& prize);

 private:
  Ref<Text> title = field("title"), amount = field("amount");
  Ref<Object> badge = field("badge");
  Ref<Image> image = field("image");
};

// Where the player enters a code and sees what it gave him. "won": groups of which one shows; "code": its field;
// "prize": a template; "prizes": their grid.
class PromoSubPage : public SubPageWithTab {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void OnFrame() override;

  void SetDeepLinkText(const std::string& text) { code->Field()->SetText(Trim(text)); }
  void ShadowCheckClipboard();  // what he has copied may be a code
  void Paste();
  void Apply();
  void TakePrizes();

  Event<> GetPrizeClicked;

 private:
  void OnWritten();
  void OnKey(const KeyPress& press, bool& isTaken);
  void ShowWhy(const std::string& tried, const std::string& error, bool& isShown);
  void ShowPrizes(const std::vector<PromoPrize>& won, bool& isShown);
  void Forget();
  void ShowEntry();

  Ref<CanvasGroup> entry = field("entry"), won = field("won");
  Ref<ValidatedField> code = field("code");
  Ref<Button> applyButton = field("applyButton");
  Template prize = field("prize");
  Ref<GridLayoutGroup> prizes = field("prizes");
  std::vector<Ref<PromoPrizeItem>> items;
  Question shadowCheck{this};
  Tween note;
};

}  // namespace features::promo
