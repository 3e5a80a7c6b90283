#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "features/bonuses/BonusPopups.h"
#include "features/bonuses/BonusesController.h"
#include "services/text/MoneyText.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/pages/IPageNavigator.h"

namespace features::bonuses {

// One bonus with all its conditions, and the others as buttons beside it. The player can take it once he has agreed to
// the conditions. A link that names "BonusesDetails" opens it. "small": the template of those buttons.
class BonusDetailSubPage : public DefaultSubPage {
 public:
  void OnStart() override {
    get->Clicked.Subscribe(this, [this] {
      if (const BonusInfo* bonus = Selected()) Controller()->TryActivateBonus(*bonus);
    });
    buttonSkipBonus->Clicked.Subscribe(this, [] { OpenPage(PageId::Purchase); });
    toggleApprove->Changed.Subscribe(this, [this](bool on) {
      const BonusInfo* bonus = Selected();
      agreed = on && bonus ? std::optional(*bonus) : std::nullopt;
      get->SetInteractable(on);
    });
    if (!Controller()) return;
    Controller()->Updated.Subscribe(this, &BonusDetailSubPage::Show);
    AddUnique(Controller()->waits, Ref<ILoading>(get));
  }

  void Activate(const Param& param) override {
    DefaultSubPage::Activate(param);
    selectedIdx = param.Or(0);
    agreed.reset();
    Show();
  }

 private:
  static BonusesController* Controller() { return FindController<BonusesController>(); }
  const BonusInfo* Selected() const {
    const auto& rules = Controller()->Rules();
    return selectedIdx >= 0 && selectedIdx < static_cast<int>(rules.size()) ? &rules[selectedIdx] : nullptr;
  }

  void Show() {
    if (!isActive || !Controller()) return;
    if (!Selected()) selectedIdx = 0;
    const BonusInfo* bonus = Selected();
    bonusCardDetail->SetActive(bonus != nullptr);
    const auto& rules = Controller()->Rules();
    for (size_t i = strip.size(); i < rules.size(); ++i) {
      strip.push_back(small.Build<Button>(listContent));
      strip.back()->Clicked.Subscribe(this, [this, i] { SelectDetailCard(static_cast<int>(i)); });
    }
    for (size_t i = 0; i < strip.size(); ++i) {
      strip[i]->Host()->SetActive(i < rules.size() && static_cast<int>(i) != selectedIdx);
      if (i < rules.size()) strip[i]->NeedBelow<Text>(Inactive::Include)->SetText(rules[i].title);
    }
    if (!bonus) return;
    name->SetText(bonus->title);
    percent->SetText(Format(Term("BonusesCardPercent"), bonus->Percent()));
    least->SetText(MoneyText(bonus->minDepositAmount));
    most->SetText(MoneyText(bonus->maxBonusAmount));
    most->Host()->Parent()->SetActive(bonus->maxBonusAmount > 0);
    withdraw->SetText(
        Format(Term("BonusesDetailsCardTable_03_01"), AmountText(Decimal(bonus->maxWithdrawBonusMultiplier))));
    wager->SetText(Times(bonus->wageringNumber));
    games->SetText(GamesText(*bonus));
    games->Host()->SetActive(!bonus->allowedGames.empty());
    toggleApprove->SetOnSilently(agreed == *bonus);
    get->SetInteractable(agreed == *bonus);
  }

  void SelectDetailCard(int idx) {
    selectedIdx = idx;
    Show();
  }

  Ref<Object> bonusCardDetail = field("bonusCardDetail"), listContent = field("listContent");
  Template small = field("small");
  Ref<Text> name = field("name"), percent = field("percent"), least = field("least"), most = field("most"),
            withdraw = field("withdraw"), wager = field("wager"), games = field("games");
  Ref<Button> get = field("get"), buttonSkipBonus = field("buttonSkipBonus");
  Ref<Toggle> toggleApprove = field("toggleApprove");
  std::vector<Ref<Button>> strip;
  int selectedIdx = 0;
  std::optional<BonusInfo> agreed;  // with these conditions
};

namespace {
const Component::Known<BonusDetailSubPage> known;
}

}  // namespace features::bonuses
