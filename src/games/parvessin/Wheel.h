#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "shell/widgets/PrizeWheel.h"
#include "slots/kit/round/SlotSounds.h"

namespace games::parvessin {
using namespace engine;

// What a wheel has on its sectors, in bets; 0 is the bonus game. The fourth multiplies what a bonus has won.
inline constexpr int bonus = 0;
inline constexpr std::array<std::array<int, 10>, 4> WheelPrizesByInput = {{{bonus, 1, 2, 3, 5, 1, 2, 3, 5, 1},
                                                                           {bonus, 1, 2, 3, 5, 10, 15, 1, 2, 3},
                                                                           {bonus, 1, 2, 3, 5, 10, 15, 20, 50, 1},
                                                                           {2, 3, 5, 4, 2, 3, 4, 5, 2, 3}}};
std::vector<std::string> WheelTexts(int input, Decimal bet);

// Turns by itself beside the board until it is asked for a prize. Then it stands on that, lit, until it gets new ones.
class ParvessinWheel : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  void UpdateWheelPrizes(int input, Decimal bet);  // while it turns to a prize: afterwards
  void ShowMultipliers(int wanted, int earned);    // of a bonus, in place of money; `earned`: the wheel of its move
  Routine SpinWheel(int prize, bool isGreat);      // ends in any case; what is great is worth a longer turn
  void StopWheel();
  int Input() const { return input; }

 private:
  Asset<slots::GameSounds> game = field("game");
  Ref<shell::PrizeWheel> wheel = field("wheel");
  Ref<Object> disc = field("disc");
  Ref<Image> rim = field("rim");
  std::vector<Color> styles = field("styles");           // of the rim, for each wheel
  float WheelSpinSpeed = field("WheelSpinSpeed", 5.0f);  // seconds a round
  void OnLanded();
  void Silence();  // of the turning wheel
  bool Multiplies() const { return bet <= 0; }
  int input = 1, chosen = bonus, stopped = 0;  // the prize, and its sector
  Decimal bet = 0;
  bool isWheelSpinning = false, isDecided = false;
};

// Sparks where a ring that fills has got to, clockwise from `angleOffset` on.
class ProgressBarParticles : public Component {
 public:
  void OnFrame() override;

 private:
  Ref<Image> progressBar = field("progressBar");
  Ref<Particles> edgeParticles = field("edgeParticles");
  float radius = field("radius", 50.0f), angleOffset = field("angleOffset");  // in degrees
  float fill = 0;
};

// The wheels on the page of the rules, one after the other.
class ParvessinRulesWheelController : public Component {
 public:
  void OnCreate() override;

 private:
  void ChangeBet(Decimal value) {
    currentBet = value;
    UpdateWheel();
  }
  void WheelLevelIncreased() { ChangeWheelLevel(1); }
  void WheelLevelDecreased() { ChangeWheelLevel(-1); }
  void ChangeWheelLevel(int by);
  void UpdateWheel();

  Ref<shell::PrizeWheel> wheel = field("wheel");
  Ref<Button> nextButton = field("nextButton"), prevButton = field("prevButton");
  Ref<Text> counter = field("counter");
  Ref<Image> rim = field("rim");
  std::vector<Color> styles = field("styles");  // of the rim, for each wheel
  Decimal currentBet;
  int currentLevel = 1;
};

}  // namespace games::parvessin
