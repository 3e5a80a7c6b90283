// What can be said anywhere: to popups, to the way back, to the look of the client.
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/ui/Action.h"
#include "features/voice/VoiceControlPresenter.h"
#include "features/voice/VoiceTriggerBase.h"
#include "play/GamesManager.h"
#include "play/interfaces/ITurboGameManager.h"
#include "services/popups/IPopupManager.h"
#include "services/popups/PopupUniversal.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/popups/BuyButtonController.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"

namespace features::voice {
namespace {

using enum VoiceAction;
using Command = VoiceCommandContext;

IPopup* ShownPopup() {
  auto* popups = GetController<IPopupManager>();
  return popups ? popups->CurrentPopup() : nullptr;
}
bool Shows(PopupData kind) { return ShownPopup() && ShownPopup()->GetPopupData() == kind; }

class VoiceTriggers : public VoiceTriggerBase {
 public:
  VoiceTriggers() {
    Serve(GoBack, &VoiceTriggers::OnGoBack);
    Serve(ClosePopup, &VoiceTriggers::OnClosePopup);
    Serve(ConfirmExit, &VoiceTriggers::OnConfirmExit);
    Serve(CancelExit, &VoiceTriggers::OnCancelExit);
    Serve(CollectRecoveryPopup, &VoiceTriggers::OnCollectRecovery);
    Serve(ContinueFsPopup, &VoiceTriggers::OnContinue);
    Serve(CollectFsPopup, &VoiceTriggers::OnCollect);
    Serve(ToggleTheme, &VoiceTriggers::OnToggleTheme);
    Serve(ShowTutorial, &VoiceTriggers::OnShowTutorial);
  }
  void OnStart() override { Register(true); }

 private:
  void OnGoBack(const Command&, const VoiceCallback& done) {
    auto* navigator = GetController<IPageNavigator>();
    if (ShownPopup()) return done({GoBack, "Back command blocked while popup is visible", "screen_mismatch"});
    for (auto* offer : World::Current().FindAll<slots::BuyButtonController>(Inactive::Include))
      if (offer->IsBuyBonusPopupOpen()) offer->ClosePopupForVoice();
    auto* turbo = FindController<ITurboGameManager>();
    if (turbo && turbo->IsReplay()) OpenPage(PageId::GameSelector);
    else if (navigator->CurrentSubPageId() == SubPageId::Rules) navigator->TryActivateSubPage(SubPageId::Game);
    else navigator->ReturnPreviousPage();
    done({GoBack});
  }

  // A question stays without an answer: its second button may be the "yes" that costs something. Whoever leaves a game
  // is asked, and answers that.
  void OnClosePopup(const Command&, const VoiceCallback& done) {
    IPopup* popup = ShownPopup();
    if (!popup) return done({ClosePopup, "No popup is currently open", "no_popup_open"});
    if (Shows(PopupData::ExitGame))
      return done({ClosePopup, "ClosePopup is blocked for ExitGame popup. Use confirm/cancel exit commands",
                   "exit_popup_not_open"});
    auto* universal = dynamic_cast<PopupUniversal*>(popup);
    if (!universal) NeedController<IPopupManager>()->HidePopup(popup);
    else if (Shows(PopupData::EndTrialBets))
      universal->OnClickClose();  // its "Close" also leaves the game, which is closed to the player now
    else if (Shows(PopupData::RecoveryPopup)) universal->OnClickOkByVoice();
    else if (!universal->CloseByVoice()) return done({ClosePopup, "This popup wants an answer", "screen_mismatch"});
    done({ClosePopup});
  }

  void AnswerExit(VoiceAction action, bool leaves, const VoiceCallback& done) {
    auto* exit = Shows(PopupData::ExitGame) ? dynamic_cast<PopupUniversal*>(ShownPopup()) : nullptr;
    if (!exit) return done({action, "Exit confirmation popup is not open", "exit_popup_not_open"});
    if (leaves) exit->OnClickClose();
    else exit->OnClickOk();  // "stay", wherever the player wanted to go
    done({action});
  }
  void OnConfirmExit(const Command&, const VoiceCallback& done) { AnswerExit(ConfirmExit, true, done); }
  void OnCancelExit(const Command&, const VoiceCallback& done) { AnswerExit(CancelExit, false, done); }

  void OnCollectRecovery(const Command&, const VoiceCallback& done) {
    auto* popup = Shows(PopupData::RecoveryPopup) ? dynamic_cast<PopupUniversal*>(ShownPopup()) : nullptr;
    if (!popup) return done({CollectRecoveryPopup, "RecoveryPopup not open", "no_popup_open"});
    popup->OnClickOkByVoice();
    done({CollectRecoveryPopup});
  }

  static auto* Game() {
    auto* games = GetController<GamesManager>();
    return games ? games->CurrentGame() : nullptr;
  }
  template <class T> static std::vector<T*> InGame() { return Game()->template GetAllBelow<T>(Inactive::Include); }
  void OnContinue(const Command&, const VoiceCallback& done) {
    if (!Game()) return done({ContinueFsPopup, "No active game", "game_not_running"});
    VoiceTriggerResult result{ContinueFsPopup, "No popups found", "no_popup_open"};
    for (auto* popup : InGame<IVoiceContinuablePopup>())
      if (popup->TryVoiceContinue(ContinueFsPopup, result)) break;
    done(result);
  }
  // Only the open one can answer.
  void OnCollect(const Command&, const VoiceCallback& done) {
    if (!Game()) return done({CollectFsPopup, "No active game", "game_not_running"});
    for (auto* popup : InGame<slots::SlotGamePopup>())
      if (popup->IsActive()) return popup->VoiceTriggerCollect(done, CollectFsPopup);
    for (auto* popup : InGame<slots::SlotGameGrandPopup>())
      if (popup->IsActive()) return popup->VoiceTriggerCollect(done, CollectFsPopup);
    done({CollectFsPopup, "No popups found", "no_popup_open"});
  }

  void OnToggleTheme(const Command&, const VoiceCallback& done) {
    auto* navigator = GetController<IPageNavigator>();
    auto* theme = GetController<ColorThemeManager>();
    if (!theme || !navigator || navigator->CurrentPageId() != PageId::GameSelector)
      return done({ToggleTheme, "Command not available on current page", "screen_mismatch"});
    theme->VoiceTriggerToggleTheme();
    done({ToggleTheme});
  }

  void OnShowTutorial(const Command&, const VoiceCallback& done) {
    auto* presenter = GetController<VoiceControlPresenter>();
    if (!presenter || ShownPopup()) return done({ShowTutorial, "Another popup is visible", "screen_mismatch"});
    presenter->ShowTutorialPopup("voice_command");
    done({ShowTutorial});
  }
};
const Component::Known<VoiceTriggers> triggers;

// Lets a template say what a command does there.
class EventVoiceTrigger : public VoiceTriggerBase {
 public:
  EventVoiceTrigger() { Serve(action, &EventVoiceTrigger::OnCommand); }
  void OnEnable() override { Register(true); }

 private:
  void OnCommand(const Command&, const VoiceCallback& done) {
    onTriggered.Run();
    done({action});
  }
  VoiceAction action = field("action", None);
  Actions onTriggered = field("onTriggered");
};
const Component::Known<EventVoiceTrigger> event;

}  // namespace
}  // namespace features::voice
