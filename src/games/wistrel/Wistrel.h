#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::wistrel {
using namespace slots;

inline const Decimal timesByLevel[] = {1, Decimal(1.5), 2};  // the price of a spin in bets, by the width of the fire
constexpr int reelsByLevel[] = {1, 3, 5}, levels = 3;

// The fire around the middle reels. Iron pays only on the reels that it covers.
class Fire : public SpinFeature {
 public:
  void OnStart() override;
  void OnOpen() override;
  void OnResult(const LineOutput& result) override;
  void OnFreeSpins(bool runs) override;
  void Burn(int over, bool atOnce = false);  // `over`: so many reels
  void Show(bool on);

 private:
  int Paid() const;  // so many reels the player pays for

  Ref<Object> band = field("band");
  std::map<int, float> widths = field("widths");
  float duration = field("duration", 0.55f);
  int reels = 1;
};

class WistrelRules : public LineRules {
 public:
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
  std::string LineSound(const std::vector<int>& symbols, std::string) const override;
};

class WistrelSlotView : public LineSlotView {
 public:
  int Level() const;  // the width that the player pays for, 1 to 3
  Decimal PlayedBet() const override;
  Event<> Resumed;  // the player has come back to a round that he had left

  void OnReelStop(int reel) override;
  void UpdateDataOnRecover() override;
  void ShowWinLines(const std::vector<LineWin>& wins, SlotWinLineAnimationType type,
                    std::function<void()> callback) override;
  Fire& OwnFire() const { return *fire; }

 protected:
  std::vector<int> Landing(const LineOutput& output) const override;
  std::string StripsOf(const LineOutput& output) const override;

 private:
  Ref<Fire> fire = field("fire");
};

}  // namespace games::wistrel
