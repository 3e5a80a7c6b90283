// What shows on a game's screen while a win is replayed.
#include "core/market/CountryContainer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/UIExtensions.h"
#include "features/sharing/SharingManager.h"
#include "features/turbo/TurboGameManager.h"
#include "features/turbo/replay/TurboGameReplayController.h"
#include "play/panel/BetView.h"
#include "services/text/NumberFormatHelper.h"

namespace features::turbo {
namespace {

// A frame round the game that says what this is, and at which bet it was won; and behind its reels another background.
// "replayBackground": a template.
class TurboGameReplayUIController : public Component {
 public:
  void OnStart() override {
    turbo = GetController<TurboGameManager>();
    if (turbo) turbo->ReplayGameStateChanged.Subscribe(this, &TurboGameReplayUIController::OnReplay);
    OnReplay(turbo && turbo->IsReplay());
  }

 private:
  void OnReplay(bool on) {
    SetActive(group, on);
    const Decimal won = on ? turbo->Need<TurboGameReplayController>()->Bet() : 0;
    if (on) bet->SetParameters({AmountText(won)});
    if (auto* panel = GetInParents<play::BetView>()) panel->SetReplayBet(won);
    ShowBackground(on);
  }
  // Covers the game's own background, behind everything else.
  void ShowBackground(bool on) {
    if (on && !background) {
      Object* game = Host()->Parent();
      while (game && !game->Child("Background")) game = game->Parent();
      if (!game) return;
      background = replayBackground.Build<CanvasGroup>(game->Child("Background"));
      background->SetAlpha(0);
    }
    if (background) FadeTo(background, on ? 1 : 0, 0.4f);
  }
  Template replayBackground = field("replayBackground");
  Ref<CanvasGroup> background;
  Ref<CanvasGroup> group = field("group");
  Ref<Text> bet = field("bet");
  Ref<TurboGameManager> turbo;
};
const Component::Known<TurboGameReplayUIController> view;

// Slides in while the player's own great win is shown, and shares a link to it. Data: "group", "hidden" and "shown";
// "copied" (says that the link was copied).
class TurboGameReplaySharingButton : public sharing::SharingButton {
 public:
  void OnStart() override {
    SharingButton::OnStart();
    SetActiveWithInteractable(group, false);
    turbo = GetController<TurboGameManager>();
    if (turbo) {
      turbo->ReplayGameStateChanged.Subscribe(this, &TurboGameReplaySharingButton::OnReplay);
      turbo->Need<TurboGameReplayController>()->LinkCopied.Subscribe(this,
                                                                     &TurboGameReplaySharingButton::ShowCopiedMessage);
    }
    shareClickCallback = [this](ShareButtonTarget) { turbo->Need<TurboGameReplayController>()->Share(); };
    OnReplay(turbo && turbo->IsReplay());
  }

 private:
  void OnReplay(bool on) {
    auto* replays = turbo ? turbo->Get<TurboGameReplayController>() : nullptr;
    bool offers = on && replays->IsTopWinReplay() && !replays->IsSharedAnotherUserReplay() &&
                  CountryContainer::Current().sharingOptions.isBigWinSharingEnabled;
    KillTweens(Host());
    message.Stop();
    FadeTo(copied.Get(), 0, 0.2f);
    if (offers) SetActiveWithInteractable(group, true);
    MoveXTo(Host(), offers ? shown : hidden, offers ? 0.5f : 0.2f).SetEase(Ease::InQuad).OnComplete([this, offers] {
      SetActiveWithInteractable(group, offers);
    });
  }
  void ShowCopiedMessage() {
    message.Stop();
    message = CoShowCopiedMessage();
  }
  Routine CoShowCopiedMessage() {
    co_await FadeTo(copied.Get(), 1, 0.3f);
    co_await Seconds(4);
    co_await FadeTo(copied.Get(), 0, 0.3f);
  }

  Ref<CanvasGroup> group = field("group"), copied = field("copied");
  Routine message;
  float hidden = field("hidden", 150.0f), shown = field("shown", -93.0f);
  Ref<TurboGameManager> turbo;
};
const Component::Known<TurboGameReplaySharingButton> button;

}  // namespace
}  // namespace features::turbo
