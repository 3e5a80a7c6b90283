#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "features/battles/BattlePanel.h"
#include "services/popups/PopupUniversal.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/widgets/PriceLabel.h"
#include "shell/widgets/TextCounter.h"

namespace features::battles {

inline bool IsLate(FinishBattleType code) {
  using enum FinishBattleType;
  return code == ExpiredStep || code == ExpiredFirstStep || code == ExpiredFSStep;
}

struct BattleFinishWinData {
  long long Score = 0;
  AvatarSettingsData AvatarData;
  CurrencyAmount Prize;
  FinishBattleType FinishCode = FinishBattleType::None;
};

struct BattleFinishLoseData {
  long long MyScore = 0;
  AvatarSettingsData MyAvatarData;
  long long OpponentScore = 0;
  AvatarSettingsData OpponentAvatarData;
  FinishBattleType FinishCode = FinishBattleType::None;
  long long Winner = 0;  // his user id; nobody: a draw, or neither has played in time
  std::string Outcome;   // what the battle has cost the player, or given back
};

// "You have lost 6 [crystal]", or whatever else it has brought him: the first of these that isn't 0.
std::string OutcomeText(const Decimal& won, const Decimal& lost, const Decimal& returned, MetaCurrency currency);

// Shows how a battle ended; its button, or whatever else ends the popup, leads on.
void ShowBattlePopup(PopupData kind, const Param& result, std::function<void()> leave,
                     const char* button = "Battles_Result_button");

// The player has won: the score and the prize count up, with a word if it weren't the points that decided. "confetti": runs with the score.
class PopupBattleFinishWin : public PopupUniversal {
 public:
  void Initialize(int variantId) override;
  void UpdateData(const Param& data) override;
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;

 private:
  Ref<ProfileWidget> profile = field("profile");
  Ref<TextDelayedCounter> scoreCounter = field("scoreCounter"), prizeCounter = field("prizeCounter");
  Ref<Image> prizeIcon = field("prizeIcon");
  Ref<Text> why = field("why");
  Ref<Text> prizeWord = field("prizeWord");  // "crystals", in the form that goes with their number
  Ref<Particles> confetti = field("confetti"), crystals = field("crystals");
  std::optional<BattleFinishWinData> shown;
};

// The player hasn't won: both with their scores, a crown for the opponent unless it is a draw, and what it cost.
class PopupBattleFinishLose : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override;

 private:
  std::vector<Ref<BattlePanel>> battlePanels = field("battlePanels");
  Ref<Object> crownWinner = field("crownWinner");
};

// The invitation is on its way to a phone; closes when it has run out.
class PopupBattleSmsSent : public PopupUniversal {
 public:
  void SetTimer(DateTime expiredAt);

 private:
  void OnExpired() { InvokeClickHide(); }
  Ref<BasicCountdownTimer> timer = field("timer");
};

}  // namespace features::battles
