#pragma once
#include <vector>

#include "features/battles/BattleEmoji.h"
#include "features/battles/BattlePanel.h"
#include "play/panel/BetView.h"
#include "play/panel/SlotGameSpinCounter.h"

namespace features::battles {

class BattleController;

// The bet panel of a slot while a battle is played in it. Its bet is the battle's, whatever the slot offers; beside it
// stand the two players with their scores, and it says whose turn it is. Data besides BetView's: "players",
// "spinAmountText", "titleResult", "opponentStep" (what covers the play button meanwhile), "plate" (takes
// "opponentColor"), "battleAutoSpins", "battleScoreFlyer", "emoji", "receiver".
class BetViewBattle : public BetView {
 public:
  void OnCreate() override;
  void OnFrame() override;

  void Init(Decimal defaultBet, const std::vector<play::Bet>& bets, bool forceUpdateToDefault) override;
  void LetPlay(bool isValid) override;
  void LetStop(bool isValid) override;
  play::BetType BetType() const override { return play::BetType::Battle; }
  std::string WhoseWin() const override;

  void SetPanels(const BattleLoadData& battle);
  void SetSpins(int left, int max);
  void ValidateOpponentStep(bool isOpponents);
  void ShowStepTime(double seconds, int of, bool isMine);
  void SetPanelScoreMy(long long cumScore, long long score) {
    SetPanelScore(TypeBattlePanel::MyPanel, cumScore, score);
  }
  void SetPanelScoreOpponent(long long cumScore, long long score) {
    SetPanelScore(TypeBattlePanel::OpponentPanel, cumScore, score);
  }
  void ShowMessageReceiver(EmojiType type) { receiver->ShowMessageEmoji(type); }
  bool IsScoreFlying() const { return battleScoreFlyer->IsFlying(); }
  bool IsPlayable() const { return isPlayable; }
  bool IsAutoSpin() const { return battleAutoSpins->IsAutoSpin(); }
  void OnEndBattle() { battleAutoSpins->OnEndBattle(); }  // nothing plays by itself any more

 private:
  void SetPanelScore(TypeBattlePanel type, long long cumScore, long long score);
  void ShowLeader();
  void OnAutoSpinChanged(bool on);
  void OnClickEmoji(EmojiType type);

  std::vector<Ref<BattlePanel>> players = field("players");
  Ref<Text> spinAmountText = field("spinAmountText"), titleResult = field("titleResult");
  Ref<CanvasGroup> opponentStep = field("opponentStep");
  Ref<Image> plate = field("plate");
  Color ownColor = field("ownColor", Color{1, 1, 1, 1}),
        opponentColor = field("opponentColor", Color{1, 0.6f, 0.7f, 1});
  Ref<BattleAutoSpins> battleAutoSpins = field("battleAutoSpins");
  Ref<BattleScoreFlyer> battleScoreFlyer = field("battleScoreFlyer");
  Ref<EmojiContainer> emoji = field("emoji");
  Ref<EmojiMessageReceiver> receiver = field("receiver");
  // Shows how many free spins or respins are left, since the slot's own counters lie under the plates of the players.
  Ref<Object> more = field("more");
  Ref<Text> moreTitle = field("moreTitle"), moreSpins = field("moreSpins");
  struct Counter {
    Ref<play::SlotGameSpinCounter> own;
    Ref<Text> title, number;
  };
  std::vector<Counter> counters;
  Ref<BattleController> battleController;
  bool isPlayable = false;  // the slot would take a spin
  bool isOpponentStep = false;
};

}  // namespace features::battles
