#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/popups/SlotGamePopupBuyBonusButton.h"
#include "slots/view/SlotView.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"

#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "engine/scene/World.h"

using namespace slots;

namespace {
struct QuietView : SlotView {
  void FinishBonusGame() override { finished = true; }
  bool finished = false;
};
struct BonusOffer : BuyButtonController {
  void ShowPopup() override { shown = true; }
  bool shown = false;
};
const Component::Known<QuietView> view("QuietView");
const Component::Known<BonusOffer> offer("BonusOffer");
}  // namespace

TEST(BuyBonus, IsOfferedAsTheCasinoAllows) {
  struct {
    bool immediately, opens;
    int input;  // 1: an ordinary spin
    std::string button;
    bool playsAtOnce, showsOffer;
    int nextInput;
  } const cases[] = {{true, false, 2, "Buy for 5", true, false, 2},  {true, false, 1, "", false, false, 1},
                     {false, true, 2, "Buy a bonus", false, true, 1}, {false, true, 1, "Buy a bonus", false, true, 1},
                     {true, true, 2, "Buy for 5", true, false, 2},   {false, false, 2, "", false, false, 2}};
  for (const auto& one : cases) {
    SCOPED_TRACE(testing::Message() << one.immediately << one.opens << one.input);
    World world;
    FakePlayer player;
    ControllersManager::Instance().RemoveAllControllers();
    auto* remote = FakeRemoteConfig::Build();
    auto* game = Template::FromJson(*Json::Parse(R"({"components": [{"is": "QuietView"}], "children": [
      {"name": "Hud", "components": [{"is": "BetView"}]},
      {"name": "Popup", "components": [{"is": "CanvasGroup"}, {"is": "SlotGamePopup", "buyBonusButton": "Popup/Buy", "buyBonusButtonGO": "Popup/Buy", "buyBonusButtonText": "Popup/Buy:Text"}],
       "children": [{"name": "Buy", "components": [{"is": "Button"}, {"is": "Text"}]}]},
      {"name": "Bonus", "components": [{"is": "BonusOffer"}, {"is": "SlotGamePopupBuyBonusButton", "buyButtonController": "Bonus:BonusOffer"}]}]})"))
                     .Build<QuietView>(nullptr);
    world.Step(0.1f);
    player.ModelUpdated.Raise();
    SlotDataStorage storage;
    game->InitWithoutReels(&storage, GameName::Brellow);
    remote->Send({{"show_buy_bonus_button", Json::Object({{"BuyBonusImmediately", one.immediately}, {"OpenPopup", one.opens}}).Write()}});
    storage.SetInput(one.input);
    storage.SetBet(5);
    game->OnSetFinalSymbols.Raise();
    Object* button = game->Host()->Child("Popup/Buy");
    EXPECT_EQ(button->IsActive() ? button->Get<Text>()->GetText() : "", one.button);
    if (one.button.empty()) continue;

    game->GetBelow<SlotGamePopup>()->BuyBonusClicked.Raise();
    world.Run(1);
    auto* panel = game->GetBelow<play::BetView>();
    EXPECT_EQ(panel->BuyBonusActive(), one.playsAtOnce);
    EXPECT_EQ(panel->ShowBonusPopup(), one.showsOffer);
    EXPECT_EQ(game->GetBelow<BonusOffer>()->shown, one.showsOffer);
    EXPECT_EQ(storage.Input().Int(), one.nextInput);
    EXPECT_TRUE(game->finished);

    panel->Deactivate();  // he leaves: when he returns, his next tap buys nothing
    EXPECT_FALSE(panel->BuyBonusActive());
    EXPECT_EQ(storage.Input().Int(), 1);
  }
}
