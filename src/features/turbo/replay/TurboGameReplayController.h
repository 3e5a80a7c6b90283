#pragma once
#include <optional>
#include <string>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/account/profile/ProfileTopWinView.h"
#include "features/turbo/Turbo.h"
#include "slots/game/ReplayQueue.h"

namespace shell {
struct ReplayAskedEvent;
}

namespace features::turbo {

class TurboGameManager;

// Shows a win once more on the reels of its game, from the casino's record and without a bet: a row of the text mode,
// one of the player's best wins, or one that somebody shared. Until it is over nothing can be played.
class TurboGameReplayController : public Component {
 public:
  bool IsReplay() const { return isReplay; }
  bool IsTopWinReplay() const { return topWin.has_value(); }
  bool IsLoadingSharedReplay() const { return shared.has_value(); }
  bool IsSharedAnotherUserReplay() const { return isOthers; }
  Decimal Bet() const { return bet; }  // that was played then

  void OnClickReplay(const slots::ReplayData& row);
  void OnGameOpened();
  void OnPageChanged(PageId page);
  void Reset();  // nothing is shown, and nothing waits
  void Share();
  Event<> LinkCopied;  // where there is no other way to share it

  void OnStart() override;

 private:
  struct TopWin {
    std::string gameId;
    PageId page;
    slots::ReplayData record;
  };
  struct TopWinSharedData {
    std::string gameId, userId;
  };

  void OnClickReplayProfileTopWin(const account::TurboGameTopWinData& win);
  void ShowAnotherUserReplay(const shell::ReplayAskedEvent& asked);
  void OnOverlappedPageChange(shell::IPage* top);
  void FetchShared();
  Routine CoFetchShared(TopWinSharedData link);
  void Open(const ReqEvtArgs& answer, const std::string& gameId, const char* refusal);
  Routine CoStartTopWin();
  void OnReplayGameChanged(bool on);
  Routine CoEnd();
  void SetIsReplay(bool on);
  void SendReplay(const char* from, const slots::ReplayData& record, const std::string& gameId = {},
                  const std::string& owner = {}) const;

  float delayAfterReplay = field("delayAfterReplay", 0.5f), delayReplayTopWin = field("delayReplayTopWin", 0.5f);
  api::Question question{this}, link{this};
  std::optional<TopWin> topWin;
  std::optional<TopWinSharedData> shared;
  bool isReplay = false, isOthers = false, isTextRow = false;
  Decimal bet;
  Ref<TurboGameManager> turbo;
  Routine waiting;
};

}  // namespace features::turbo
