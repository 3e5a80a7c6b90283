#include "core/games/Game.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"
#include "features/voice/SpokenWords.h"
#include "features/voice/VoiceTriggerBase.h"
#include "play/panel/AutoPlay.h"
#include "play/panel/BetView.h"
#include "play/records/SameBet.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/popups/BuyButtonController.h"

namespace features::voice {
namespace {

using enum VoiceAction;
using Command = VoiceCommandContext;

void Report(const VoiceCallback& done, VoiceAction action, bool did, const char* otherwise) {
  done({action, did ? "" : otherwise, {}});
}

void VoiceTriggerPlay(BetView& panel, const VoiceCallback& done) {
  Report(done, StartGame, panel.TapPlay(), "Play button is not interactable");
}

void VoiceTriggerStop(BetView& panel, const VoiceCallback& done) {
  Report(done, StopGame, panel.TapStop(), "Stop button is not interactable");
}

void VoiceTriggerIncreaseBet(BetView& panel, const VoiceCallback& done) {
  const bool can = panel.CanStepBet(1);
  if (can) panel.StepBet(1);
  Report(done, IncreaseBet, can, "Plus bet button is not interactable");
}

void VoiceTriggerDecreaseBet(BetView& panel, const VoiceCallback& done) {
  const bool can = panel.CanStepBet(-1);
  if (can) panel.StepBet(-1);
  Report(done, DecreaseBet, can, "Minus bet button is not interactable");
}

void VoiceTriggerSetBet(BetView& panel, Decimal amount, const VoiceCallback& done) {
  const char* reason = nullptr;
  if (!panel.IsActive() || panel.Choice().GetBets().empty()) reason = "BetView is not active or bets are not available";
  else if (!panel.CanStepBet(-1) && !panel.CanStepBet(1)) reason = "Bet buttons are not interactable";
  else if (!IsSameBet(panel.Choice().ShownBet(panel.Choice().StakeOf(amount)), amount)) reason = "Bet amount not found";
  else panel.SetBet(panel.Choice().StakeOf(amount));
  Report(done, SetBet, !reason, reason);
}

// On every bet panel: a game that can be played by voice. It listens while the game is on the screen, and not its
// rules. A spoken bet only sets the panel.
class GameVoiceTriggersController : public VoiceTriggerBase {
 public:
  GameVoiceTriggersController() {
    Serve(StartGame, &GameVoiceTriggersController::OnStartGame);
    Serve(StopGame, &GameVoiceTriggersController::OnStopGame);
    Serve(IncreaseBet, &GameVoiceTriggersController::OnIncreaseBet);
    Serve(DecreaseBet, &GameVoiceTriggersController::OnDecreaseBet);
    Serve(SetBet, &GameVoiceTriggersController::OnSetBet);
    Serve(AutoSpin, &GameVoiceTriggersController::OnAutoSpin);
    Serve(StopAutoSpins, &GameVoiceTriggersController::OnStopAutoSpins);
  }
  void OnStart() override {
    betView = GetInParents<BetView>();
    betView->ActiveStatusChanged.Subscribe(this, &GameVoiceTriggersController::OnActive);
    if (auto* navigator = GetController<IPageNavigator>()) {
      navigator->PageChanged.Subscribe(this, &GameVoiceTriggersController::OnPageChanged);
      // A game that another page covers takes no commands.
      navigator->OverlappedPageChanged.Subscribe(this, &GameVoiceTriggersController::OnPageChanged);
      navigator->SubPageChanged.Subscribe(this, &GameVoiceTriggersController::OnSubPageChanged);
    }
    isActive = true;
    Check();
  }

 private:
  void OnActive(bool on) {
    isActive = on;
    Check();
  }
  void OnPageChanged(IPage*) { Check(); }
  void OnSubPageChanged(ISubPage*) { Check(); }
  void Check() {
    auto* navigator = GetController<IPageNavigator>();
    const Game& game = GameOf(navigator ? navigator->VisiblePageId() : PageId{});
    Register(isActive && game && !Contains(excludedGames, game.number) &&
             navigator->CurrentSubPageId() != SubPageId::Rules);
  }

  static std::vector<slots::BuyButtonController*> OpenOffers() {
    auto offers = World::Current().FindAll<slots::BuyButtonController>(Inactive::Include);
    std::erase_if(offers, [](const auto* one) { return !one->IsBuyBonusPopupOpen(); });
    return offers;
  }
  // What is on offer follows the bet.
  static VoiceCallback WithOffers(const VoiceCallback& done) {
    return [done](const VoiceTriggerResult& result) {
      if (result.Type == ResultType::Success)
        for (auto* offer : OpenOffers()) offer->SyncBetForVoice();
      done(result);
    };
  }

  // The album lies over the card that was picked.
  static bool IsAlbumOverCards() {
    auto* navigator = GetController<IPageNavigator>();
    return navigator && navigator->CurrentSubPageId() == SubPageId::Albums &&
           GameOf(navigator->VisiblePageId()).id == "morrintal";
  }

  void OnStartGame(const Command&, const VoiceCallback& done) {
    if (betView->IsCovered()) return done({StartGame, covered, "screen_mismatch"});
    if (IsAlbumOverCards())
      return done({StartGame, "StartGame is blocked while album tab is open with selected card", "screen_mismatch"});
    if (!OpenOffers().empty())
      return done({StartGame, "StartGame is blocked while buy bonus popup is open", "screen_mismatch"});
    VoiceTriggerPlay(*betView, done);
  }
  void OnStopGame(const Command&, const VoiceCallback& done) { VoiceTriggerStop(*betView, done); }
  // "увеличь ставку на рубль" asks for more than one step.
  void Step(VoiceAction action, void (*step)(BetView&, const VoiceCallback&), const Command& command,
            const VoiceCallback& done) {
    if (NumberParser::HasNumber(command.RawText)) return done({action, "A step has no amount", "invalid_parameter"});
    step(*betView, WithOffers(done));
  }
  void OnIncreaseBet(const Command& command, const VoiceCallback& done) {
    Step(IncreaseBet, &VoiceTriggerIncreaseBet, command, done);
  }
  void OnDecreaseBet(const Command& command, const VoiceCallback& done) {
    Step(DecreaseBet, &VoiceTriggerDecreaseBet, command, done);
  }
  void OnSetBet(const Command& command, const VoiceCallback& done) {
    auto amount = NumberParser::ParseAmount(command.RawText);
    if (!amount) return done({SetBet, "Failed to parse the bet", "invalid_parameter"});
    VoiceTriggerSetBet(*betView, Decimal(*amount), WithOffers(done));
  }
  void OnAutoSpin(const Command& command, const VoiceCallback& done) {
    auto count = NumberParser::ParseNumber(command.RawText);
    if (!count || !autoPlay) return done({AutoSpin, "Failed to parse autospin count", "invalid_parameter"});
    if (betView->IsCovered()) return done({AutoSpin, covered, "screen_mismatch"});
    if (!OpenOffers().empty())
      return done({AutoSpin, "AutoSpin is blocked while buy bonus popup is open", "screen_mismatch"});
    autoPlay->VoiceTriggerSetAutoSpins(*count, done);
  }
  void OnStopAutoSpins(const Command&, const VoiceCallback& done) {
    if (!autoPlay) return done({StopAutoSpins, "AutoPlay not found", "unknown"});
    autoPlay->VoiceTriggerStopAutoSpins(done);
  }

  static constexpr const char* covered = "Nothing is played behind a popup";  // a finger couldn't either
  Ref<AutoPlay> autoPlay = field("autoPlay");
  std::vector<GameName> excludedGames = field("excludedGames");
  Ref<BetView> betView;
  bool isActive = false;
};
const Component::Known<GameVoiceTriggersController> known;

}  // namespace
}  // namespace features::voice
