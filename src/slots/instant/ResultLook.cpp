#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Settling.h"
#include "play/BetGame.h"
#include "services/theme/Themed.h"
#include "shell/widgets/ThemeFollower.h"

namespace slots {
namespace {

// Beside a Themed: another look after a win than after a loss, until the next play begins. Data: "won", "lost",
// "choose" (before a play; without it the last one stays).
struct ResultLook : Component {
  std::string won = field("won"), lost = field("lost"), choose = field("choose");
  void OnCreate() override {
    auto* game = GetInParents<BetGame>();
    if (!game) return;
    game->RoundShown.Subscribe(this, &ResultLook::OnRoundShown);
    if (choose.empty()) return;
    auto begin = [this] { Need<services::Themed>()->SetLook(choose); };
    game->PlaySent.Subscribe(this, begin);
    game->GameReset.Subscribe(this, begin);
  }
  void OnRoundShown(const BetGame::Finished& play) { Need<services::Themed>()->SetLook(play.isWin ? won : lost); }
};

// Add it to a picture that is more transparent in the night theme. Data: "alpha".
struct PaleAtNight : shell::ThemeFollower {
  float alpha = field("alpha", 0.6f);
  void OnTheme() override { Ref(Get<Graphic>())->SetAlpha(IsNight() ? alpha : 1); }
};

// Beside a Settling: a button is pale as long as that holds taps back, or as it sleeps. Data: "alpha".
struct PaleWhileSettling : Component {
  float alpha = field("alpha", 0.4f);
  void OnFrame() override {
    const bool isAwake = Need<Button>()->IsSwitchedOn() && !Settling::HoldsTap(Host());
    Ref(Get<CanvasGroup>())->SetAlpha(isAwake ? 1 : alpha);
  }
};

const Component::Known<ResultLook> result;
const Component::Known<PaleAtNight> pale;
const Component::Known<PaleWhileSettling> settling;

}  // namespace
}  // namespace slots
